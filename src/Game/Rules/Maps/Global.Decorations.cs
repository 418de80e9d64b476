namespace ZaVidaRideva.GameEngine.Logic;

// Effects that stand on the map by themselves, and films that a great monster enters with.
public static partial class Global
{
    /// <summary>Starts an effect at a place, in centimetres. Null when there is none of that number.</summary>
    public static GDecoration? GetDecoration(int code, Point pos, DecorationDestroyNotifyHandler? loaded = null, string ownerName = "")
    {
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row)
        {
            OBDebug.LogError($"特效号{code}没有配置有效的资源");
            return null;
        }
        var decoration = new GDecoration(row.ResName)
        {
            Name = ObjectsManager.GetAutoObjectName(row.ResName),
            OrigCoordinate = pos,
            Coordinate = pos,
            OwnerName = ownerName,
            HangPos = row.HangPos,
            DecorationLoadCompleteNotify = loaded,
        };
        ObjectsManager.Add(decoration);
        decoration.Start();
        return decoration;
    }

    /// <summary>The same for a film: it has a camera of its own, and ends by itself.</summary>
    public static GDecoration? LoadCGDecoration(int code, Point pos) => GetDecoration(code, pos, static (effect, decoration) =>
    {
        var cutscene = (SceneObject)effect;
        if (cutscene.GetComponent<ManagedObject>()?.fxCtl is { } player) player.autoDestory = true;
        // It is seen with the eyes of the player's hero: his own head would be before them.
        if (cutscene.GetComponentInChildren<Camera>() is { } camera && MainCamera.Exists()) camera.CullingMask = MainCamera.CullingMask & ~Layers.Mask("Leader");
        UIManager.Instance.Suppression.Suppress(decoration, SuppressedParts.View);
        if (cutscene.GetComponentInChildren<CGLightSettings>() == null) cutscene.AddComponent<CGLightSettings>();
    });
}
