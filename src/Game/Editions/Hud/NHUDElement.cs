using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class for elements of an <see cref="NHUDPanel"/>. It finds its panel among its parents, even if it is attached
/// later.</summary>
public abstract class NHUDElement : BatchesMesh
{
    public Transform cachedTransform => Transform;

    private protected NHUDPanel? mPanel { get; private set; }

    private protected static T Add<T>(Transform? parent, string name) where T : NHUDElement, new()
    {
        var sceneObject = new SceneObject(name, parent?.Host);
        if (parent != null) sceneObject.Layer = parent.Host.Layer;
        return sceneObject.AddComponent<T>();
    }

    public override void ManualLateUpdate()
    {
        if (!mPanel.Exists() && (mPanel = GetComponentInParent<NHUDPanel>()) != null)
        {
            MarkChanged();
            OnPanelFound(mPanel);
        }
        base.ManualLateUpdate();
    }

    /// <summary>Moves texture coordinates half a texel inwards, so that an enlarged sprite does not show its neighbours in the
    /// atlas.</summary>
    private protected static Vector4 Inset(Vector4 area, Texture? texture)
    {
        if (texture == null)
            return area;
        var x = 0.5f / texture.Width;
        var y = 0.5f / texture.Height;
        return area + new Vector4(x, y, -x, -y);
    }

    private protected virtual void OnPanelFound(NHUDPanel panel)
    {
    }
}
