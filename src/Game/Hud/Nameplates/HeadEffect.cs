using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What an effect over a head tells: a title, whose a boss is, or what an essence does.</summary>
public enum HeadEffects { Title, BossOwner, Essence }

/// <summary>An effect that stays over a head, in the world and not on the screen.</summary>
internal sealed class HeadEffect
{
    private FxResLoader? _loader;
    private SceneObject? _effect;
    private int _decoration;

    /// <summary>In metres above the name.</summary>
    public float Height;

    /// <summary>In place of the one before; a number that the table lacks shows nothing.</summary>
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

    /// <summary>It goes up and down with the name.</summary>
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
