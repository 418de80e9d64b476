using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Quests;

/// <summary>What the hero has promised, and what comes next. One button leads him there.</summary>
public sealed class QuestPart : DockedWindow
{
    public Repeater Cards = null!;
    public QuestDetails Details = null!;
    public SceneObject EmptyHint = null!;
    public GButton GoBtn = null!;

    private int _selectedQuest;
    private double _nextUpdate;
    private string _shownState = "";

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        // Only the first look tells whether there is a way: until then Enter is not meant for it.
        GoBtn.isEnabled = false;
        GoBtn.OnClick = _ =>
        {
            Close();
            QuestLog.SelectAndFollow(_selectedQuest);
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var quests = QuestLog.SortedQuests().ToList();
        if (!quests.Exists(quest => quest.Row.ID == _selectedQuest)) _selectedQuest = quests.FirstOrDefault()?.Row.ID ?? 0;
        var state = $"{_selectedQuest} {string.Join('|', quests.Select(static quest => quest.Row.ID + quest.StepText))}";
        if (state == _shownState)
            return;
        _shownState = state;
        var cards = Cards.Show<QuestCard>(quests.Count);
        for (var i = 0; i < cards.Count; i++)
        {
            var id = quests[i].Row.ID;
            cards[i].Show(quests[i], id == _selectedQuest, () => _selectedQuest = id);
        }
        var chosen = quests.Find(quest => quest.Row.ID == _selectedQuest);
        Details.Host.SetActive(chosen != null);
        EmptyHint.SetActive(chosen == null);
        GoBtn.isEnabled = chosen is { IsUnlocked: true };
        if (chosen != null) Details.Show(chosen, chosen.Row.AcceptTalk, chosen.StepText);
    }
}
