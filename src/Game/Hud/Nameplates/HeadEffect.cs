using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The kinds of effects above a head: a title, the mark of the owner of a boss's drops, or the effect of an essence.</summary>
public enum HeadEffects { Title, BossOwner, Essence }

/// <summary>A lasting 3D effect above a character's head.</summary>
internal sealed class HeadEffect
{
    private FxResLoader? _loader;
    private SceneObject? _effect;
    private int _decoration;

    /// <summary>In metres above the name.</summary>
    public float Height;

    /// <summary>Replaces the current effect. A number that is not in the decoration table shows nothing.</summary>
    public void Show(int code, Transform? anchor)
    {
        if (code == _decoration)
            return;
        _decoration = code;
        _loader?.Stop();
        ManagedObject.RemoveObject(_effect);
        _loader = null;
        _effect = null;
        if (code > 0 && anchor.Exists() && ConfigDecoration.GetDecorationVOByCode(code) is { ResName.Length: > 0 } row)
            Load(row.ResName, anchor);
    }

    /// <summary>Moves the effect to the current height of the name.</summary>
    public void Follow(float height)
    {
        if (_effect.Exists()) _effect.Transform.LocalPosition = new Vector3(0, height + Height, 0);
    }

    private void Load(string name, Transform anchor) =>
        _loader = new FxResLoader(new FxResLoaderData { assetName = name, parent = anchor }, (_, effect) =>
        {
            _effect = effect;
            EngineUtils.ReplaceLayerInChildren(effect, anchor.Host.Layer);
        });
}
