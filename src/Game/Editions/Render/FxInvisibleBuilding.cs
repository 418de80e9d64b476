namespace Dawnmere.Game;

/// <summary>A building that triggers ask to be seen through. The last one to ask decides when it is solid again.</summary>
public sealed class FxInvisibleBuilding : Behaviour
{
    /// <summary>A copy of a material that fades, and how it was before.</summary>
    public sealed class FadingMaterial
    {
        public required Material material;
        public float originAlpha;

        /// <summary>It has a tint in place of a colour.</summary>
        public bool isParticle;

        /// <summary>Leaves: what has less alpha than this is cut out of it.</summary>
        public bool isAlphaCut;
        public float originCut;
    }

    private const float Solid = 0.99f;

    private SeeThrough? _scenery;
    private FxLeaderTrigger? _currentTrigger;

    public void SetVisible(FxLeaderTrigger trigger, float transparency)
    {
        // A building that was never shown has nothing to see through.
        if (_scenery == null || transparency >= Solid && trigger != _currentTrigger)
            return;
        (_currentTrigger, _scenery.Target) = transparency < Solid ? (trigger, transparency) : (null, 1);
    }

    protected override void OnCreated() => _scenery = new SeeThrough([Host]);

    protected override void OnUpdate() => _scenery!.Step();

    protected override void OnDestroyed() => _scenery?.Free();
}
