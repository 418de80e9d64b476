namespace Dawnmere.Game;

/// <summary>Nameplate of an NPC, portal or signpost: name, title and quest icon.</summary>
public sealed class HUDNpcInfo : Nameplate
{
    private const float QuestIconSize = 36;

    public BatchesSprite? questIcon;

    public HUDTextManager.HUDHeadInfo Head => field ??= new HUDTextManager.HUDHeadInfo(this);

    /// <summary>Sets the large quest icon above the name. Null removes it.</summary>
    public void SetQuestIcon(string? sprite) => SetIcon(questIcon, sprite, QuestIconSize);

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
