using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Announces a new level and what it unlocks: skills and the next main quest.</summary>
public sealed class LevelUpPart : DefaultPanel
{
    private const int HeaderOnlyHeight = 68;

    public UILabel Level = null!, Unlocks = null!;
    public UIWidget Content = null!, Background = null!;

    /// <summary>The level with its ornaments. Centred if nothing is unlocked.</summary>
    public SceneObject Header = null!;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        var role = Global.Data.roleData!;
        Level.text = string.Format(Global.GetLang("{0}级"), role.Level);
        var unlocks = ClassSkills.Types().Where(type => ClassSkills.NextLevelOf(type)?.NeedRoleLevel == role.Level)
            .Select(static type => string.Format(Global.GetLang(ClassSkills.FindLearned(type) == null ? "现在可以学习{0}。" : "现在可以提升{0}。"),
                Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(ClassSkills.NextLevelOf(type)!.SkillID)?.Name ?? ""))).ToList();
        if (QuestLog.CurrentQuests().FirstOrDefault(quest => quest.Task == null && quest.Row.MinLevel == role.Level) is { } next)
            unlocks.Add(string.Format(Global.GetLang("{0}有新的任务给你。"), Global.GetLang(ConfigNPCs.GetNPCNameByID(next.NpcID))));
        Unlocks.text = string.Join('\n', unlocks);
        if (unlocks.Count == 0)
        {
            Header.Transform.LocalPosition = Vector3.Zero;
            Background.height = HeaderOnlyHeight;
        }
        Global.PlayOpenAnim(Content.Host);
        // Show the effect now, because a dialog may have hidden the hero when he reached the level.
        Global.Data.GameScene?.Leader?.AddUpLevelEffect();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Content.alpha = BannerQueue.Alpha;
    }
}
