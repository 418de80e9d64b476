using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Nameplate of an NPC, portal or signpost: name, title and quest icon.</summary>
public sealed class HUDNpcInfo : Nameplate
{
    private const float QuestIconSize = 36;

    public BatchesSprite? questIcon;

    public HUDTextManager.HUDHeadInfo Head => field ??= new HUDTextManager.HUDHeadInfo(this);

    /// <summary>Sets the large quest icon above the name. Null removes it.</summary>
    public void SetQuestIcon(string? sprite) => SetIcon(questIcon, sprite, QuestIconSize);

    /// <summary>Whether the name or the quest icon is visible at this pixel.</summary>
    internal bool IsAt(Vector2 pixel)
    {
        if (lookAtCamera is not { IsOnScreen: true, IsFolded: false } placement)
            return false;
        var point = placement.ToUnits(pixel);
        var hasIcon = questIcon is { Host.ActiveSelf: true };
        var isBesideText = hasIcon && point.Y > placement.Top - QuestIconSize - Gap;
        var halfWidth = isBesideText ? QuestIconSize / 2 : placement.HalfWidth;
        return point.Y >= 0 && point.Y <= placement.Top && Math.Abs(point.X) <= halfWidth;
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
