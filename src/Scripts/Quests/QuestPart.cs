using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Quests;

/// <summary>What the hero has promised, and what comes next. One button leads him there.</summary>
public sealed class QuestPart : DockedWindow
{
    public Repeater Cards = null!;
    public QuestSheet Sheet = null!;
    public SceneObject Nothing = null!;
    public GButton GoBtn = null!;

    private int _chosen;
    private double _nextLook;
    private string _shown = "";

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        // Only the first look tells whether there is a way: until then Enter is not meant for it.
        GoBtn.isEnabled = false;
        GoBtn.OnClick = _ =>
        {
            Close();
            QuestLog.Pick(_chosen);
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        var quests = QuestLog.Listed().ToList();
        if (!quests.Exists(quest => quest.Row.ID == _chosen)) _chosen = quests.FirstOrDefault()?.Row.ID ?? 0;
        var state = $"{_chosen} {string.Join('|', quests.Select(static quest => quest.Row.ID + quest.Step))}";
        if (state == _shown)
            return;
        _shown = state;
        var cards = Cards.Show<QuestCard>(quests.Count);
        for (var i = 0; i < cards.Count; i++)
        {
            var id = quests[i].Row.ID;
            cards[i].Show(quests[i], id == _chosen, () => _chosen = id);
        }
        var chosen = quests.Find(quest => quest.Row.ID == _chosen);
        Sheet.Host.SetActive(chosen != null);
        Nothing.SetActive(chosen == null);
        GoBtn.isEnabled = chosen is { IsOpen: true };
        if (chosen != null) Sheet.Show(chosen, chosen.Row.AcceptTalk, chosen.Step);
    }
}
