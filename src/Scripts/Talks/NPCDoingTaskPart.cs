using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Talks;

/// <summary>A quest that a villager gives or takes back. When he has another one it follows.</summary>
public sealed class NPCDoingTaskPart : VillagerWindow
{
    public VillagerHead Head = null!;
    public QuestSheet Sheet = null!;
    public GButton AnswerBtn = null!, MoreBtn = null!;

    /// <summary>Seconds. The next page has its button at the same place: the second click of two is not meant for it, and until it comes over a bad line, who clicks again means the same.</summary>
    private const double DoubleClick = 0.5, LongestAnswer = 3;

    private Quest? _quest;
    private double _deafUntil;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is [_, int and > 0 and var chosen]) Show(QuestBook.Of(Villager.ID).Find(quest => quest.Row.ID == chosen));
    }

    protected override void Meet()
    {
        _deafUntil = 0;
        Head.Show(Villager);
        Show(QuestBook.Of(Villager.ID).FirstOrDefault());
        MoreBtn.Host.SetActive(NPCDialogPart.Offers(Villager).Count > 1);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AnswerBtn.OnClick = _ =>
        {
            if (_quest == null || GameTime.RealTime < _deafUntil)
                return;
            _deafUntil = GameTime.RealTime + LongestAnswer;
            GameInstance.Game.Send(_quest.Task == null ? TCPGameServerCmds.CMD_SPR_NEWTASK : TCPGameServerCmds.CMD_SPR_COMPTASK, $"{Global.Data.roleData!.RoleID}:{Villager.ID}:{_quest.Row.ID}", inWorld: true);
        };
        MoreBtn.OnClick = _ => UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, Villager.ID);
        RegisterUIEvent(EventType.TaskBoxMiniRefresh, _ =>
        {
            if (QuestBook.Of(Villager.ID).FirstOrDefault() is not { } next)
            {
                Close();
                return;
            }
            if (next != _quest) _deafUntil = GameTime.RealTime + DoubleClick;
            Show(next);
        });
    }

    private void Show(Quest? quest)
    {
        if (quest == null)
            return;
        _quest = quest;
        if (quest.Task == null) Sheet.Show(quest, quest.Row.AcceptTalk, Global.GetLang(quest.Row.Description));
        else Sheet.Show(quest, quest.Row.CompleteTalk, Global.GetLang("完成"));
        AnswerBtn.Text = Global.GetLang(quest.Task == null ? "接受" : "交付");
    }
}
