using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Talks;

/// <summary>What a villager says, and everything that he can do for the hero.</summary>
public sealed class NPCDialogPart : VillagerWindow
{
    public VillagerHead Head = null!;
    public UILabel Words = null!;
    public Copies Lines = null!;

    protected override void Meet()
    {
        Head.Show(Villager);
        Words.text = Global.GetLang(Villager.Talk);
        var offers = Offers(Villager);
        var lines = Lines.Show<TalkLine>(offers.Count);
        for (var i = 0; i < lines.Count; i++) lines[i].Show(offers[i].Sign, offers[i].Text, offers[i].Chosen);
    }

    /// <summary>Quests come first.</summary>
    internal static List<(string Sign, string Text, Action Chosen)> Offers(NPCInfoVO villager)
    {
        var offers = QuestBook.Of(villager.ID).ConvertAll(quest => (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), Open(UIDefine.eNPCDoingTaskPart, quest.Row.ID)));
        if (Global.SafeConvertToInt32(villager.SaleID) > 0) offers.Add(("sys_shop", Global.GetLang("看看你的货物"), Open(UIDefine.eNPCSalePart)));
        var window = (UIDefine)(villager.FunIDList?.FirstOrDefault() ?? 0);
        if (window == UIDefine.ePortableBag) offers.Add(("sys_bag", Global.GetLang("打开我的仓库"), Open(window)));
        if (window == UIDefine.eHeChengPart) offers.Add(("sys_add", Global.GetLang("给我做点东西"), Open(window)));
        if (window == UIDefine.eSkillPart) offers.Add(("sys_skills", Global.GetLang("教我战斗"), Open(window)));
        return offers;

        Action Open(UIDefine next, int quest = 0) => () => UIManager.Instance.OpenUI(next, villager.ID, quest);
    }
}
