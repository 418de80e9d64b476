using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Celebrates a new level for a moment, and tells what it brings.</summary>
public sealed class LevelPart : DefaultPanel
{
    private const int LowHeight = 68;

    public UILabel Level = null!, Words = null!;
    public UIWidget All = null!, Ground = null!;

    /// <summary>The level between its ornaments, which stands in the middle when there is nothing to tell.</summary>
    public SceneObject Head = null!;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        var role = Global.Data.roleData!;
        Level.text = string.Format(Global.GetLang("{0}级"), role.Level);
        var news = SkillBook.Types().Where(type => SkillBook.Next(type)?.NeedRoleLevel == role.Level)
            .Select(static type => string.Format(Global.GetLang(SkillBook.Known(type) == null ? "现在可以学习{0}。" : "现在可以提升{0}。"),
                Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(SkillBook.Next(type)!.SkillID)?.Name ?? ""))).ToList();
        if (QuestLog.Shown().FirstOrDefault(quest => quest.Task == null && quest.Row.MinLevel == role.Level) is { } next)
            news.Add(string.Format(Global.GetLang("{0}有新的任务给你。"), Global.GetLang(ConfigNPCs.GetNPCNameByID(next.Villager))));
        Words.text = string.Join('\n', news);
        if (news.Count == 0) (Head.Transform.LocalPosition, Ground.height) = (Vector3.Zero, LowHeight);
        Global.PlayOpenAnim(All.Host);
        // A talk may have hidden him when he got there.
        Global.Data.GameScene?.Leader?.AddUpLevelEffect();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        All.alpha = BannerQueue.Alpha;
    }
}
