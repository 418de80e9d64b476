using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The place of what somebody says. It belongs to him and goes with him, whatever other words stand there.</summary>
public sealed class SpeechBubblePlacement : LabelPlacement
{
    /// <summary>His words come nearer to him than others do: only his face stays free.</summary>
    private static readonly Vector2 SpeakerShare = new(0.5f, 0.42f);

    public SpeechBubblePlacement() => Priority = LabelPriority.Speech;

    private protected override Vector2 ChooseOffset(Camera eye, Vector2 at, Vector2 size)
    {
        CollectObstacles(eye, FollowsLeader(eye), SpeakerShare);
        return FindFreePlace(at, size, Obstacles) - at;
    }
}
