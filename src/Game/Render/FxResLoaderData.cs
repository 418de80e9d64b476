using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Which effect to load and where it goes. What the loader does not use itself is there for the caller, who gets it back.</summary>
public sealed class FxResLoaderData
{
    public Transform? parent;

    /// <summary>In the parent, or in the world without one.</summary>
    public Vector3 localPosition;
    public Quaternion localRotation = Quaternion.Identity;
    public string assetName = "";
    public string BundleFile = "Decoration";

    /// <summary>Counts against the number of effects that other players may show.</summary>
    public bool isLimited;

    /// <summary>The leader's own: its particles show whatever the settings say.</summary>
    public bool isLeader;

    // For the caller
    public Point point;
    public int objID, magicID, decorationID;
    public bool isDestroy;
    public float duration;
}

/// <summary>The effect is there; nothing, when it could not be loaded.</summary>
public delegate void OnLoadFxResComplete(FxResLoaderData data, SceneObject? obj);
