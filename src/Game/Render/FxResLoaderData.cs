using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The effect to load and where to attach it. The callback gets this object back.</summary>
public sealed class FxResLoaderData
{
    public Transform? parent;

    /// <summary>Relative to the parent, or in the world if there is none.</summary>
    public Vector3 localPosition;
    public Quaternion localRotation = Quaternion.Identity;
    public string assetName = "";
    public string BundleFile = "Decoration";

    /// <summary>Whether the effect counts towards the limit for effects of other players.</summary>
    public bool isLimited;

    /// <summary>Whether it is the player's own effect. Its particles are then visible regardless of the quality settings.</summary>
    public bool isLeader;

    // For the caller. The loader ignores these fields.
    public Point point;
    public int objID, magicID, decorationID;
    public bool isDestroy;
    public float duration;
}

/// <summary>Called with the loaded effect, or with null if loading has failed.</summary>
public delegate void OnLoadFxResComplete(FxResLoaderData data, SceneObject? obj);
