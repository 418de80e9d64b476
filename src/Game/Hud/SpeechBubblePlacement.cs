using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Places the text of a speaking character. It stays close to him, regardless of other texts.</summary>
public sealed class SpeechBubblePlacement : LabelPlacement
{
    /// <summary>The part of the speaker's bounding circle that should stay visible. It is smaller than for other texts, so this text may
    /// come closer.</summary>
    private static readonly Vector2 SpeakerShare = new(0.5f, 0.42f);

    public SpeechBubblePlacement() => Priority = LabelPriority.Speech;

    private protected override Vector2 ChooseOffset(Camera camera, Vector2 point, Vector2 size)
    {
        CollectObstacles(camera, FollowsLeader(camera), SpeakerShare);
        return FindFreePlace(point, size, Obstacles) - point;
    }
}
