using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Nameplate of an NPC, portal or signpost: name, title and quest icon.</summary>
public sealed class HUDNpcInfo : Nameplate
{
    private const float QuestIconSize = 36;

    /// <summary>In units: gap between the name and the head at the usual distance of the camera.</summary>
    private const float HeadGap = 12;

    public BatchesSprite? questIcon;

    public HUDTextManager.HUDHeadInfo Head => field ??= new HUDTextManager.HUDHeadInfo(this);

    /// <summary>Sets the large quest icon above the name. Null removes it.</summary>
    public void SetQuestIcon(string? sprite) => SetIcon(questIcon, sprite, QuestIconSize);

    /// <summary>Whether the name or the quest icon is visible at this pixel. Includes the gap below the name, so that a click between name
    /// and head does not miss both.</summary>
    internal bool IsAt(Vector2 pixel)
    {
        if (lookAtCamera is not { IsOnScreen: true, IsFolded: false } placement)
            return false;
        var point = placement.ToUnits(pixel);
        var isAboveText = questIcon is { Host.ActiveSelf: true } && point.Y > placement.Top - QuestIconSize - Gap;
        var halfWidth = isAboveText ? QuestIconSize / 2 : placement.HalfWidth;
        return point.Y >= -HeadGap && point.Y <= placement.Top && Math.Abs(point.X) <= halfWidth;
    }

    internal override void Reset()
    {
        base.Reset();
        SetQuestIcon(null);
    }

    private protected override void AddParts()
    {
        AddLine(textName!, [], []);
        AddImage(spriteChengHao);
        if (questIcon is { Host.ActiveSelf: true })
            questIcon.Transform.LocalPosition = new(0, AddSpace(QuestIconSize / 2, QuestIconSize) + QuestIconSize / 2, 0);
    }
}
