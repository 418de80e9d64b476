using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Damage numbers, and the lines that show gained rewards.</summary>
public sealed class DamageNumberTests : PanelTestBase
{
    private readonly DamageInfoManager _numbers;

    public DamageNumberTests()
    {
        Pack("UI/uiresources/prefabs/ui/damage.awb", Content("ui/Damage")
            .Select(static file => ("Assets/UIResources/Prefabs/UI/Damage/" + file.Path, file.Text)));
        _numbers = DamageInfoManager.Instance!;
        ConfigDamageTypeInfo.Instance.DictDamageTypeInfoVOCfg[5] = new DamageTypeInfoVO
        {
            DamageType = 5,
            UIFontIndex = 3,
            labType = "x",
            AnimName = "shanghaishuzi_BaoJi"
        };
    }

    public override void Dispose()
    {
        EngineObject.DestroyNow(HUDRootPanelMgr.Instance!.Host);
        base.Dispose();
    }

    private string[] ShownTexts => [.. _numbers.Host.GetComponentsInChildren<DmgInfo>().Select(static entry => entry.lab_Value!.text)];

    [Theory]
    [InlineData(5, 300, 1, 0, "+300")]
    [InlineData(5, 300, 0, 0, "-300")]
    [InlineData(5, 300, -1, 0, "300")]
    [InlineData(5, 0, 1, 0, "未命中")]
    [InlineData(5, 1520, 1, -1, "-1520")]          // on the player's own side
    [InlineData(99, 12, 0, 0, "-12")]              // a type that is not in the table
    [InlineData(DamageInfoManager.Miss, 7, 1, -1, "未命中")]
    public void Damage_type_and_side_determine_the_text(int type, int number, int sign, int caster, string text)
    {
        _numbers.AddDmgInfo(Vector3.UnitZ * 5, type, number, sign, caster);
        Assert.Equal([text], ShownTexts);
    }

    [Fact]
    public void At_most_twenty_numbers_are_shown_and_each_disappears()
    {
        for (var i = 1; i <= 25; i++)
            _numbers.AddDmgInfo(Vector3.UnitZ * 5, 0, i, 0, 1);
        Assert.Equal(Enumerable.Range(6, 20).Select(static i => "-" + i).Order(), ShownTexts.Order());
        for (var i = 0; i < 11; i++)
            GameLoop.Step(0.1);
        Assert.Empty(ShownTexts);
    }

    /// <summary>Many hits close together, for example on a group of monsters. The label above a number belongs to the number.</summary>
    [Fact]
    public void Large_numbers_do_not_overlap()
    {
        ConfigDamageTypeInfo.Instance.DictDamageTypeInfoVOCfg[6] =
            new DamageTypeInfoVO { DamageType = 6, UIFontIndex = 5, labType = "×2", labPos = "0,30", AnimName = "shanghaishuzi_BaoJi" };
        for (var i = 0; i < 10; i++) _numbers.AddDmgInfo(new Vector3(0.01f * i, 0, 5), 6, 374, 0, 0);
        var entries = _numbers.Host.GetComponentsInChildren<DmgInfo>();
        foreach (var first in entries)
            foreach (var second in entries)
                Assert.True(first == second || Vector3.Abs(first.Transform.LocalPosition - second.Transform.LocalPosition) is var distance
                    && (distance.X >= first.lab_Value!.width || distance.Y >= 50));
    }

    [Theory]
    [InlineData(GSpriteTypes.Other, 0, 0)]
    [InlineData(GSpriteTypes.Hero, 8, 0)]
    [InlineData(GSpriteTypes.Hero, 7, 1)]
    [InlineData(GSpriteTypes.Monster, 0, 1)]
    public void Damage_by_other_players_shows_no_numbers(GSpriteTypes attacker, int master, int numbers)
    {
        GameInstance.Game.CurrentSession.RoleID = 7;
        var scene = new GScene();
        var wolf = new GSprite { Name = "wolf", RoleID = 9, SpriteType = GSpriteTypes.Monster, VLife = 10 };
        ObjectsManager.Add(wolf);
        wolf.SetThe3DGameObjectValue(new SceneObject("wolf"));
        scene.OnOtherSpriteInjured(new GSprite { SpriteType = attacker, MasterRoleID = master }, wolf, 0, 3, 7, 0, 0, 0);
        scene.Close();
        GameInstance.Game.CurrentSession.RoleID = -1;
        Assert.Equal((numbers, 7), (ShownTexts.Length, wolf.VLife));
    }

    [Fact]
    public void Reward_lines_appear_one_after_another()
    {
        var rewards = GainInfoManager.Instance!;
        for (var i = 0; i < 12; i++)
            rewards.ShowText("+" + i, Color.White, Color.White, rewards.InitPosition1);
        var maximum = 0;
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step(0.1);
            maximum = Math.Max(maximum, rewards.Host.GetComponentsInChildren<UILabel>().Count);
            if (i == 8)
                Assert.Equal(["+0", "+1"], rewards.Host.GetComponentsInChildren<UILabel>().Select(static label => label.text));
        }
        Assert.Equal((4, 0), (maximum, rewards.Host.GetComponentsInChildren<UILabel>().Count));
    }

    [Theory]
    [InlineData("cutscene")]
    [InlineData("modal panel")]
    [InlineData("loading screen")]
    public void Reward_line_that_was_covered_is_shown_afterwards(string cover)
    {
        var rewards = GainInfoManager.Instance!;
        var suppressor = new object();
        var panel = cover == "loading screen" ? UIDefine.eLoadingMap : First;
        Register(panel, cover == "modal panel" ? UIData.UI_MASK_BlurBak : 0);
        rewards.ShowText("+1", Color.White, Color.White, rewards.InitPosition1);
        if (cover == "cutscene") Manager.Suppression.Suppress(suppressor, UI.SuppressedParts.Cutscene);
        else Manager.OpenUI(panel);
        for (var i = 0; i < 30; i++) GameLoop.Step(0.1);
        Manager.Suppression.Release(suppressor);
        Manager.CloseUIById(panel);
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Equal("+1", Assert.Single(rewards.Host.GetComponentsInChildren<UILabel>()).text);
    }

    [Fact]
    public void Logout_removes_reward_lines()
    {
        Register(First, UIData.UI_MASK_BlurBak);
        Manager.OpenUI(First);
        GainInfoManager.Instance!.ShowText("+1", Color.White, Color.White, default);
        Super.BackToLogin();
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Empty(GainInfoManager.Instance!.Host.GetComponentsInChildren<UILabel>());
    }
}
