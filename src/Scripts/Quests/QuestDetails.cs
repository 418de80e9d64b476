using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Quests;

/// <summary>A quest on parchment: what is said about it, what is to be done, and what it brings.</summary>
public sealed class QuestDetails : Behaviour
{
    public UILabel Title = null!, Chapter = null!, Story = null!, Goal = null!, Experience = null!, Coins = null!;
    public Repeater Goods = null!;

    internal void Show(Quest quest, string words, string goal)
    {
        var row = quest.Row;
        (Title.text, Story.text, Goal.text) = (Global.GetLang(row.Title), Global.GetLang(words), goal);
        Chapter.text = ConfigTasks.GetTaskZhangJieVO(row.TaskZhangJieID) is { } chapter ? Global.GetLang(chapter.ZhangJieName) : "";
        (Experience.text, Coins.text) = ($"{row.Experienceaward:N0}", $"{row.Moneyaward:N0}");
        var rewards = ParseRewards(row.Taskaward, Global.Data.roleData!.Occupation);
        var slots = Goods.Show<GoodsSlot>(rewards.Count);
        for (var i = 0; i < slots.Count; i++) slots[i].Show(rewards[i]);
    }

    /// <summary>Each entry is goods and their number; everybody gets what suits his class.</summary>
    internal static List<GoodsData> ParseRewards(string text, int occupation) =>
        [.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(GoodsInfo.Parse)
            .Where(item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && (row.ToOccupation < 0 || row.ToOccupation == occupation))];
}
