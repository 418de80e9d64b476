using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the 3D model of a medal, or the light around it. It uses the preview on the same object, or else creates its own
/// display.</summary>
public sealed class AdendaModalHelper : Behaviour
{
    private static readonly Vector3 MedalSize = new(600);
    private static readonly Vector3 LightSize = new(270);

    private Modal3DShow? _display;

    /// <summary>Folder of the models, or "" for the default folders.</summary>
    public string FolderName = "";

    [NotSerialized] public DPSelectedItemEventHandler? slideEventHandler;

    /// <param name="destroyDisplay">Whether to create a new display.</param>
    /// <param name="rotationMode">1 sets the position and size of the display.</param>
    public void ShowMedalModalByID(int id, float scale, bool move, bool destroyDisplay, bool softClip, int rotationMode)
    {
        if (destroyDisplay) Destroy3DModal();
        if (!_display.Exists()) _display = MakeDisplay();
        if (rotationMode == 1 && FolderName.Length == 0)
            _display?.Transform.SetLocal(new Vector3(36, 0, 0), Angles.FromEuler(0, 180, 0), MedalSize);
        Show(Global.GetModelResNameByID(id), "Equip", scale, move, softClip, null);
    }

    public void ShowMedalEffectModalByID(int id, float scale, bool move)
    {
        Destroy3DModal();
        _display = MakeDisplay();
        if (FolderName.Length == 0) _display?.Transform.SetLocal(new Vector3(40, 0, 0), Quaternion.Identity, LightSize);
        Show(Global.GetModelEffectResNameByID(id), "Decoration", scale, move, softClip: false, slideEventHandler);
    }

    public void Destroy3DModal()
    {
        if (GetComponent<ModelPreview>() == null) Destroy(_display.OrNull()?.Host);
        _display = null;
    }

    private Modal3DShow? MakeDisplay()
    {
        if (GetComponent<ModelPreview>() is { } figure)
            return figure.Stage;
        if (EngineUtils.NEW<Modal3DShow>("Modal3DShow", false) is not { } display)
            return null;
        EngineUtils.AddChild(Host, display.Host, takeOldTransform: false);
        return display;
    }

    private void Show(string name, string folder, float scale, bool move, bool softClip, DPSelectedItemEventHandler? back)
    {
        if (name.Length > 0 && _display.Exists())
            UIHelper.LoadModelResource(_display, QdResourceManager.GetBundleID(FolderName.Length > 0 ? FolderName : folder, name),
                scale, name, FolderName.Length > 0, move, softClip, back);
    }
}
