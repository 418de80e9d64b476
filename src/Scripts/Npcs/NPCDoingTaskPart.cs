using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Lets the player accept a quest or hand it in. Then shows the next quest of the NPC, if there is one.</summary>
public sealed class NPCDoingTaskPart : NpcWindow
{
    public NpcHeader Header = null!;
    public QuestDetails Details = null!;
    public GButton AnswerBtn = null!, OtherOptionsBtn = null!;

    /// <summary>In seconds: the button ignores clicks on a page that has just appeared. Otherwise a double click would also accept the next
    /// quest.</summary>
    private const double MinReadingTime = 0.5;

    /// <summary>In seconds: after a click the button ignores others until the server answers, but no longer than this.</summary>
    private const double AnswerTimeout = 3;

    private Quest? _quest;
    private double _ignoresClicksUntil;
    private bool _isOpenedInDialog;

    internal override bool LeadsBackToDialog => _isOpenedInDialog;

    public override void OnEnter(object?[] args)
    {
        _isOpenedInDialog = UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart);
        base.OnEnter(args);
        if (args is [_, int and > 0 and var selected]) Show(QuestLog.QuestsAt(Npc.ID).Find(quest => quest.Row.ID == selected));
    }

    protected override void ShowNpc()
    {
        Header.Show(Npc);
        Show(QuestLog.QuestsAt(Npc.ID).FirstOrDefault());
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AnswerBtn.OnClick = _ =>
        {
            if (_quest == null || GameTime.RealTime < _ignoresClicksUntil)
                return;
            _ignoresClicksUntil = GameTime.RealTime + AnswerTimeout;
            var command = _quest.Task == null ? TCPGameServerCmds.CMD_SPR_NEWTASK : TCPGameServerCmds.CMD_SPR_COMPTASK;
            GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{Npc.ID}:{_quest.Row.ID}", inWorld: true);
        };
        OtherOptionsBtn.OnClick = _ => UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, Npc.ID);
        RegisterUIEvent(EventType.TaskBoxMiniRefresh, _ =>
        {
            // Keep the current quest if it can still be accepted or handed in.
            var quests = QuestLog.QuestsAt(Npc.ID);
            if (quests.Count == 0) Close();
            else if (_quest == null || !quests.Contains(_quest)) Show(quests[0]);
        });
    }

    private void Show(Quest? quest)
    {
        if (quest == null)
            return;
        _quest = quest;
        _ignoresClicksUntil = GameTime.RealTime + MinReadingTime;
        if (quest.Task == null) Details.Show(quest, quest.Row.AcceptTalk, Global.GetLang(quest.Row.Description));
        else Details.Show(quest, quest.Row.CompleteTalk, Global.GetLang("完成"));
        AnswerBtn.Text = Global.GetLang(quest.Task == null ? "接受" : "交付");
        OtherOptionsBtn.Host.SetActive(NPCDialogPart.FindOptions(Npc).Count > 1);
    }
}
