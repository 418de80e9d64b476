namespace Dawnmere.Engine;

/// <summary>Updates all animators and clip players once a frame, between the updates and the late updates of other components.</summary>
internal static class AnimationUpdater
{
    private static readonly List<Animator> Running = [];
    private static readonly List<ClipPlayer> Players = [];

    public static void Add(Animator animator) => Running.Add(animator);

    public static void Remove(Animator animator) => Running.Remove(animator);

    public static void Add(ClipPlayer player) => Players.Add(player);

    public static void Remove(ClipPlayer player) => Players.Remove(player);

    public static void Evaluate()
    {
        // An event of a clip may disable other animators, so go through the lists from the end.
        for (var i = Running.Count - 1; i >= 0; i--)
            if (i < Running.Count)
                LifeCycle.CallSafely(Running[i], static it => it.Update());
        for (var i = Players.Count - 1; i >= 0; i--)
            if (i < Players.Count)
                LifeCycle.CallSafely(Players[i], static it => it.Evaluate(GameTime.Delta));
    }
}
