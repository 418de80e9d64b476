using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Quests;

/// <summary>Quest window: accepted quests, the next main quest and their details.</summary>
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
        // Enabled by the first update, so that Enter does not press it before.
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
        var selected = quests.Find(quest => quest.Row.ID == _selectedQuest);
        Details.Host.SetActive(selected != null);
        EmptyHint.SetActive(selected == null);
        GoBtn.isEnabled = selected is { IsUnlocked: true };
        if (selected != null) Details.Show(selected, selected.Row.AcceptTalk, selected.StepText);
    }
}
