namespace Dawnmere.Game;

/// <summary>A building that triggers can make transparent. The last trigger decides when it becomes opaque again.</summary>
public sealed class FxInvisibleBuilding : Behaviour
{
    /// <summary>A copied material that fades, with its original values.</summary>
    public sealed class FadingMaterial
    {
        public required Material material;
        public float originAlpha;

        /// <summary>Whether the material has a tint instead of a colour.</summary>
        public bool isParticle;

        /// <summary>Whether the material discards pixels below an alpha limit, as leaves do.</summary>
        public bool isAlphaCut;
        public float originCut;
    }

    private const float Solid = 0.99f;

    private SceneryFader? _scenery;
    private FxLeaderTrigger? _currentTrigger;

    public void SetVisible(FxLeaderTrigger trigger, float transparency)
    {
        // A building that was never shown has no materials to fade.
        if (_scenery == null || transparency >= Solid && trigger != _currentTrigger)
            return;
        (_currentTrigger, _scenery.Target) = transparency < Solid ? (trigger, transparency) : (null, 1);
    }

    protected override void OnCreated() => _scenery = new SceneryFader([Host]);

    protected override void OnUpdate() => _scenery!.Step();

    protected override void OnDestroyed() => _scenery?.RestoreMaterials();
}
