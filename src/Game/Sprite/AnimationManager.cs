namespace Dawnmere.Game;

/// <summary>Plays the animations of one role's model.</summary>
[Pending]
public sealed class AnimationManager : ManualUpdateBehaviour;
