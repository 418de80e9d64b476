namespace Dawnmere.Game;

/// <summary>What hangs over villagers and gates: a name, a title, and whether there is a quest.</summary>
public sealed class HUDNpcInfo : Nameplate
{
    private const float QuestIconSize = 36;

    public BatchesSprite? questIcon;

    public HUDTextManager.HUDHeadInfo Head => field ??= new HUDTextManager.HUDHeadInfo(this);

    /// <summary>A large sign above all; null for none.</summary>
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
        if (questIcon is { Host.ActiveSelf: true }) questIcon.Transform.LocalPosition = new(0, AddSpace(QuestIconSize / 2, QuestIconSize) + QuestIconSize / 2, 0);
    }
}
