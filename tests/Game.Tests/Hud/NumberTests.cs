/*
 * Drives the damage numbers and the lines of gain through their managers and steps the game loop
 * by tenths of a second to see what is visible when. Damage numbers appear at once and share a
 * limited set of entries, so their tests read the labels directly after adding them. Lines of gain
 * wait in a queue that releases them one by one and pauses while something covers the screen, so
 * their tests count labels over time. Both live under the HUD root, which Dispose destroys so that
 * no entry reaches the next case.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Numbers over those who are hit, and lines of what was gained.</summary>
public sealed class NumberTests : PanelStage
{
    private readonly DamageInfoManager _numbers;

    public NumberTests()
    {
        Pack("UI/uiresources/prefabs/ui/damage.awb", Content("ui/Damage")
            .Select(static file => ("Assets/UIResources/Prefabs/UI/Damage/" + file.Path, file.Text)));
        _numbers = DamageInfoManager.Instance!;
        // Kind 5 is the known kind for the rows below; kind 99 is left without an entry on
        // purpose.
        ConfigDamageTypeInfo.Instance.DictDamageTypeInfoVOCfg[5] = new DamageTypeInfoVO { DamageType = 5, UIFontIndex = 3, labType = "x",
            AnimName = "shanghaishuzi_BaoJi" };
    }

    public override void Dispose()
    {
        EngineObject.DestroyNow(HUDRootPanelMgr.Instance!.Host);
        base.Dispose();
    }

    /// <summary>
    /// Reads the labels of the entries that are active now, so a number that has ended no longer
    /// counts.
    /// </summary>
    private string[] Shown => [.. _numbers.Host.GetComponentsInChildren<DmgInfo>().Select(static entry => entry.lab_Value!.text)];

    /// <summary>
    /// A sign of 1 gives "+", 0 gives "-" and -1 gives the bare number. A caster of -1 turns the
    /// sign into "-" whatever was passed. Zero and the kind Miss both show the word for a miss, the
    /// latter even with a number of 7.
    /// </summary>
    [Theory]
    [InlineData(5, 300, 1, 0, "+300")]
    [InlineData(5, 300, 0, 0, "-300")]
    [InlineData(5, 300, -1, 0, "300")]
    [InlineData(5, 0, 1, 0, "未命中")]
    [InlineData(5, 1520, 1, -1, "-1520")]          // on the player's own side
    [InlineData(99, 12, 0, 0, "-12")]              // a kind that the table lacks
    [InlineData(DamageInfoManager.Miss, 7, 1, -1, "未命中")]
    public void The_kind_and_the_side_decide_what_a_number_says(int kind, int number, int sign, int caster, string text)
    {
        _numbers.AddDmgInfo(Vector3.UnitZ * 5, kind, number, sign, caster);
        Assert.Equal([text], Shown);
    }

    [Fact]
    public void Twenty_numbers_serve_any_burst_and_each_of_them_ends()
    {
        // Numbers 21 to 25 find all twenty entries in use and replace the oldest, 1 to 5, which
        // leaves 6 to 25. Both sides are sorted because the order of the entries does not matter.
        for (var i = 1; i <= 25; i++)
            _numbers.AddDmgInfo(Vector3.UnitZ * 5, 0, i, 0, 1);
        Assert.Equal(Enumerable.Range(6, 20).Select(static i => "-" + i).Order(), Shown.Order());
        // After 1.1 seconds each number must have ended, including those in reused entries.
        for (var i = 0; i < 11; i++)
            GameLoop.Step(0.1);
        Assert.Empty(Shown);
    }

    /// <summary>One blow on foes that stand together, or many of them around a hero who is held. What stands above a number belongs to it.</summary>
    [Fact]
    public void Large_numbers_do_not_lie_over_each_other()
    {
        ConfigDamageTypeInfo.Instance.DictDamageTypeInfoVOCfg[6] =
            new DamageTypeInfoVO { DamageType = 6, UIFontIndex = 5, labType = "×2", labPos = "0,30", AnimName = "shanghaishuzi_BaoJi" };
        // The targets are only 0.01 apart, so without spreading the ten numbers would lie almost
        // on one spot.
        for (var i = 0; i < 10; i++) _numbers.AddDmgInfo(new Vector3(0.01f * i, 0, 5), 6, 374, 0, 0);
        var entries = _numbers.Host.GetComponentsInChildren<DmgInfo>();
        // Each pair must be a full label width apart sideways or 50 units in height, which leaves
        // room for the "×2" that stands 30 above its number. The pattern "is var way" always
        // matches and only names the distance.
        foreach (var one in entries)
            foreach (var other in entries)
                Assert.True(one == other || Vector3.Abs(one.Transform.LocalPosition - other.Transform.LocalPosition) is var way
                    && (way.X >= one.lab_Value!.width || way.Y >= 50));
    }

    /// <summary>
    /// The player has the id 7. Blows by other players and by a hero whose master is someone else
    /// show nothing; the player's own hero and monsters do. The wolf's life falls to 7 in each row,
    /// so only the number is left out, not the injury.
    /// </summary>
    [Theory]
    [InlineData(GSpriteTypes.Other, 0, 0)]
    [InlineData(GSpriteTypes.Hero, 8, 0)]
    [InlineData(GSpriteTypes.Hero, 7, 1)]
    [InlineData(GSpriteTypes.Monster, 0, 1)]
    public void Fights_of_others_show_no_numbers(GSpriteTypes attacker, int master, int numbers)
    {
        GameInstance.Game.CurrentSession.RoleID = 7;
        var scene = new GScene();
        var wolf = new GSprite { Name = "wolf", RoleID = 9, SpriteType = GSpriteTypes.Monster, VLife = 10 };
        ObjectsManager.Add(wolf);
        wolf.SetThe3DGameObjectValue(new SceneObject("wolf"));
        scene.OnOtherSpriteInjured(new GSprite { SpriteType = attacker, MasterRoleID = master }, wolf, 0, 3, 7, 0, 0, 0);
        scene.Close();
        // The id is reset before the assertion, so that a failure does not carry it into other
        // tests.
        GameInstance.Game.CurrentSession.RoleID = -1;
        Assert.Equal((numbers, 7), (Shown.Length, wolf.VLife));
    }

    /// <summary>
    /// Twelve lines are requested at once. After 0.9 seconds only the first two are visible, later
    /// at most four at a time, and after six seconds all have come and gone.
    /// </summary>
    [Fact]
    public void Lines_of_gain_come_one_after_another()
    {
        var gains = GainInfoManager.Instance!;
        for (var i = 0; i < 12; i++)
            gains.ShowText("+" + i, Color.White, Color.White, gains.InitPosition1);
        var most = 0;
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step(0.1);
            most = Math.Max(most, gains.Host.GetComponentsInChildren<UILabel>().Count);
            if (i == 8)
                Assert.Equal(["+0", "+1"], gains.Host.GetComponentsInChildren<UILabel>().Select(static label => label.text));
        }
        Assert.Equal((4, 0), (most, gains.Host.GetComponentsInChildren<UILabel>().Count));
    }

    /// <summary>
    /// The line is requested just before the screen is covered. It must wait during the three
    /// covered seconds instead of running out unseen, and appear within 0.6 seconds once the view
    /// is free.
    /// </summary>
    [Theory]
    [InlineData("film")]
    [InlineData("question")]
    [InlineData("land")]
    public void What_was_gained_before_something_hid_it_is_read_after_it(string what)
    {
        var gains = GainInfoManager.Instance!;
        var film = new object();
        var panel = what == "land" ? UIDefine.eLoadingMap : First;
        Add(panel, what == "question" ? UIData.UI_MASK_BlurBak : 0);
        gains.ShowText("+1", Color.White, Color.White, gains.InitPosition1);
        if (what == "film") Manager.Suppression.Suppress(film, UI.SuppressedParts.Cutscene);
        else Manager.OpenUI(panel);
        for (var i = 0; i < 30; i++) GameLoop.Step(0.1);
        // Both calls run in each row, but only one of them has something to undo.
        Manager.Suppression.Release(film);
        Manager.CloseUIById(panel);
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Equal("+1", Assert.Single(gains.Host.GetComponentsInChildren<UILabel>()).text);
    }

    /// <summary>
    /// The blurring panel holds the line back, so it is still waiting when the player logs out.
    /// BackToLogin must drop it, or it would appear over the login within the 0.6 seconds that
    /// follow.
    /// </summary>
    [Fact]
    public void Whoever_logs_out_leaves_no_gains_over_the_login()
    {
        Add(First, UIData.UI_MASK_BlurBak);
        Manager.OpenUI(First);
        GainInfoManager.Instance!.ShowText("+1", Color.White, Color.White, default);
        Super.BackToLogin();
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Empty(GainInfoManager.Instance!.Host.GetComponentsInChildren<UILabel>());
    }
}
