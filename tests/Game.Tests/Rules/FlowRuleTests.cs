/*
 * Checks rules kept by static classes: hint and message queues, goods attached to chat lines,
 * functions linked to tunnels, task targets and the one-time reading of config tables. xUnit
 * builds a new instance for every case, but the static queues and tables outlive it. A test
 * therefore fills the static state it needs, calls the rule and compares several results as one
 * tuple. Dispose then clears the messages and their handlers before the base class cleans up.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Hints, messages, tasks and tunnels.</summary>
public sealed class FlowRuleTests : RuleStage
{
    /// <summary>
    /// xUnit calls this after each case. The message list and its event are static, and a test here
    /// subscribes with a lambda that it keeps no reference to, so only ClearEvents can take that
    /// handler off again.
    /// </summary>
    public override void Dispose()
    {
        GGameInfocs.GameInfoTextList.Clear();
        GGameInfocs.ClearEvents();
        base.Dispose();
    }

    [Fact]
    public void Hint_queue_drops_the_oldest_text_when_full()
    {
        for (var i = 1; i <= 10; i++)
        {
            // Text 3 gets the earliest time although it is added third, so the later check can
            // tell the oldest by clock from the first by insertion.
            SetClock(Noon.AddSeconds(i == 3 ? 0 : i));
            Super.HintMainText("text " + i);
        }
        // Text 5 already holds one entry, and four more arrive with msgID 0 to 3. Only three may
        // stay, so the queue keeps 1, 2 and 3, and Peek returns 1.
        for (var i = 0; i < 4; i++)
            Super.HintMainText("text 5", 10, 3, i);
        Assert.Equal((10, 3, 1), (Super.goodsHintDict.Count, Super.goodsHintDict["text 5"].Count,
            Super.goodsHintDict["text 5"].Peek().msgID));
        // An eleventh text exceeds the limit of ten keys. Text 3, stamped with Noon itself, has to
        // go, while text 1 stays.
        Super.HintMainText("text 11");
        Assert.Equal((10, false, true),
            (Super.goodsHintDict.Count, Super.goodsHintDict.ContainsKey("text 3"), Super.goodsHintDict.ContainsKey("text 1")));
        // Nine texts with one entry and text 5 with three give 12 hints. Draining must also remove
        // the emptied keys, so the dictionary ends at 0.
        var hintCount = 0;
        while (Super.TryTakeHint(out _))
            hintCount++;
        Assert.Equal((12, 0), (hintCount, Super.goodsHintDict.Count));
    }

    [Fact]
    public void Plain_errors_become_hints_and_other_messages_are_kept()
    {
        var calls = 0;
        GGameInfocs.NotifyGameInfoMessage += (_, _) => calls++;
        // Without a sort value the error goes to the hint queue only: no handler runs and nothing
        // enters the message list.
        GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, "plain");
        Assert.Equal((0, 0, true), (calls, GGameInfocs.GameInfoTextList.Count, Super.goodsHintDict.ContainsKey("plain")));
        // With sort 10001 the same kind of message is kept. The handler runs for all 101, but the
        // list holds 100, so "kept 0" drops out and "kept 1" becomes the first.
        for (var i = 0; i < 101; i++)
            GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, "kept " + i, sort: 10001);
        Assert.Equal((101, 100, "kept 1"), (calls, GGameInfocs.GameInfoTextList.Count, GGameInfocs.GameInfoTextList[0].TextMsg));
    }

    [Fact]
    public void Chat_attachments_are_read_and_invalid_ones_ignored()
    {
        var attachment = Convert.ToBase64String(DataHelper.ObjectToBytes(new GoodsData { GoodsID = 5 }));
        var tooLong = new string('A', 99999);
        // Pieces are separated by a bar and have the form key:value. Only the first is usable;
        // another key, an absent value, invalid Base64 and an overlong value must be skipped
        // without an exception.
        var line = new ChatTextItem { DataString = $"goodsdata:{attachment}|other:{attachment}|goodsdata|goodsdata:?|goodsdata:{tooLong}" };
        Assert.Equal(5, Assert.Single(line.ShowGoods!).GoodsID);
        // Repeated assignments add to the goods already read instead of replacing them, so at
        // least 2 are expected. Without a limit there would be 51; the upper bound of 20 guards
        // against such growth.
        for (var i = 0; i < 50; i++)
            line.DataString = "goodsdata:" + attachment;
        Assert.InRange(line.ShowGoods!.Count, 2, 20);

        // Attachments that are too large when unpacked, or invalid, also count as attempts.
        var bomb = "goodsdata:" + Convert.ToBase64String(DataHelper.Compress(new byte[500_000]));
        // Sixteen of these pieces use up the allowed attempts, so the valid seventeenth is no
        // longer read. A fresh item is needed because the earlier one has already collected goods.
        line = new ChatTextItem { DataString = string.Join('|', Enumerable.Repeat(bomb, 16)) + "|goodsdata:" + attachment };
        Assert.Empty(line.ShowGoods!);
    }

    [Fact]
    public void Failing_tunnel_function_does_not_stop_the_others()
    {
        var tunnels = TunnelManager.Instance;
        // With nothing linked, Use returns null, whereas UseSingle returns an object whose reads
        // give the default of the requested type. Callers can read from it without a null check.
        Assert.Null(tunnels.Use(5));
        Assert.Equal((0, false, null),
            (tunnels.UseSingle(5).Read<int>(1), tunnels.UseSingle(5).Read<bool>(), tunnels.UseSingle(5).Read<string>()));
        var calls = 0;
        TunnelFunction silent = _ => { calls++; return null; };
        tunnels.Link(5, silent);
        // The expected counts rest on this constant naming the same tunnel as 5: silent is then
        // linked twice and runs twice in one call.
        tunnels.Link(TunnelDefine.SpriteUpdateNameColor, silent);
        tunnels.Link(5, static _ => throw new InvalidOperationException("script"));
        tunnels.Link(5, static data => TunnelData.Make(data.Read<int>() + 1, GongNengYuGaoIconType.Hidden));
        // The null answers of silent and the exception are passed over, and the last function
        // supplies the result: 41 + 1 = 42 at index 0, Hidden (1) at index 1, and the default 0
        // past the end.
        var answer = tunnels.UseSingle(5, TunnelData.Make(41));
        Assert.Equal((2, 42, 1, 0), (calls, answer.Read<int>(), (int)answer.Read<GongNengYuGaoIconType>(1), answer.Read<int>(2)));
        // Unlink removes one of the two registrations, so the next Use adds a single call and the
        // count goes from 2 to 3.
        tunnels.Unlink(5, silent);
        tunnels.Use(5);
        Assert.Equal(3, calls);
    }

    /// <summary>
    /// A needed count of 0 still asks for one: value 1 passes and 0 fails. NPC -1 completes type 1
    /// without any progress, but not type 20. In the last row the count 1 of 1 is reached, yet
    /// achievement 9 keeps the task open.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 5, 0, 1, true)]
    [InlineData(1, 0, 1, 5, 0, 0, false)]
    [InlineData(1, 3, 1, 5, 0, 2, false)]
    [InlineData(1, 3, 1, -1, 0, 0, true)]
    [InlineData(1, 3, 20, -1, 0, 0, false)]
    [InlineData(2, 3, 51, 5, 0, 0, true)]
    [InlineData(1, 1, 1, 5, 9, 1, false)]
    public void Task_target_needs_its_count_and_its_achievement(
        int target, int needed, int type, int npc, int achievement, int value, bool isDone)
    {
        var task = new TaskVO
        {
            ID = 1,
            TaskClass = 1,
            TargetType1 = type,
            TargetNPC1 = npc,
            TargetNPC2 = npc,
            TargetNum1 = needed,
            TargetNum2 = needed,
            ChenJiuID = achievement,
        };
        Assert.Equal(isDone, Super.JugeTaskTargetComplete(task, target, value));
    }

    /// <summary>
    /// The expected text reads kind, map, ID, then x/y, with -1 for what is not found. Type 1 takes
    /// map 6 from the task, while type 2 takes map 3 from the monster's record. A position needs
    /// exactly two parts, and a part that is no number becomes 0, so "30,x" gives 30/0.
    /// </summary>
    [Theory]
    [InlineData(0, 5, "", 1, "3 map 2, 5, -1/-1")] // an NPC
    [InlineData(1, 8, "", 1, "2 map 6, 8, -1/-1")] // monsters, on the map of the task
    [InlineData(2, 8, "", 1, "2 map 3, 8, -1/-1")]
    [InlineData(3, 8, "", 1, "2 map 3, 8, -1/-1")] // an NPC or a monster
    [InlineData(4, 8, "", 1, "3 map -1, -1, -1/-1")]
    [InlineData(11, 8, "30,x", 1, "11 map 6, -1, 30/0")] // a position
    [InlineData(50, 8, "30,40", 1, "-1 map 6, -1, 30/40")]
    [InlineData(50, 8, "30,40,50", 1, "-1 map 6, -1, -1/-1")]
    [InlineData(0, 0, "", 1, "3 map 2, 5, -1/-1")] // without a target: the NPC who ends the task
    [InlineData(0, 5, "", 3, "3 map 2, 5, -1/-1")]
    public void Task_target_is_found_by_its_type(int type, int npc, string place, int target, string expected)
    {
        ConfigNPCs.NPCVODict[5] = new NPCInfoVO { ID = 5, MapCode = 2 };
        ConfigMonsters.MonsterXmlNode[8] = new MonsterVO { ID = 8, MapCode = 3 };
        var row = new TaskVO { ID = 1, DestNPC = 5, TargetType1 = type, TargetNPC1 = npc, TargetMapCode1 = 6, TargetPos1 = place };
        Super.GetTaskTargetID(row, target, out _, out var map, out var kind, out var id, out _, false, out var x, out var y);
        // Clearing comes before the assertion, so a failing case does not leave its NPC behind for
        // other tests.
        ConfigNPCs.NPCVODict.Clear();
        Assert.Equal(expected, $"{kind} map {map}, {id}, {x}/{y}");
    }

    [Fact]
    public void Next_main_task_follows_the_last_completed_one()
    {
        SetSystemParameters(("FirstMainTaskID", "10"));
        foreach (var (id, next) in new[] { (10, 11), (11, 12), (12, -1) })
            ConfigTasks.TaskXmlNodeDict[id] = new TaskVO { ID = id, NextTask = next };
        // Nothing completed leads to the configured first task 10, and completing 10 leads to its
        // NextTask 11. Task 12 has NextTask -1, so there is no task and the result counts as 0.
        foreach (var (done, next) in new[] { (0, 10), (10, 11), (12, 0) })
        {
            Leader.CompletedMainTaskID = done;
            Assert.Equal((done, next), (done, Super.GetMainTaskVO()?.ID ?? 0));
        }
        // A task in progress wins over the chain: task 12 is returned although it is also the last
        // completed one, which gave no successor just before.
        Leader.TaskDataList = [new TaskData { DoingTaskID = 12 }];
        Assert.Equal(12, Super.GetMainTaskVO()!.ID);
    }

    [Fact]
    public void Table_records_are_read_once_and_their_bundles_closed()
    {
        var target = new MemoryStream();
        MonsterVO.Reader.Write(new MonsterVO { ID = 8, SName = "wolf" }, target);
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME_VO,
            Bundle.Open(BundleWriter.Write([("config.bytes", target.ToArray())]), "res")!);
        var calls = 0;
        TunnelManager.Instance.Link(10006, _ => { calls++; return null; });
        // The flag is static and may still be set from earlier parsing, which would make both
        // calls below do nothing.
        Super.ConfigHasParsed = false;
        Super.PreParseConfigs();
        Super.PreParseConfigs();
        // The linked function ran once, so the second call was skipped. The monster's name stays
        // readable although its bundle is gone from the manager.
        Assert.Equal((1, "wolf", null),
            (calls, ConfigMonsters.GetMonsterSNameByID(8), AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)));
    }

    /// <summary>
    /// The offset is added to an icon code only: 123 + 5 = 128. The fallback to the ID ignores it
    /// and gives 9, not 14.
    /// </summary>
    [Theory]
    [InlineData("123", 5, "128")]
    [InlineData("", 5, "9")]
    public void Item_without_an_icon_uses_its_id(string icon, int plus, string code) =>
        Assert.Equal(code, Super.GetIconCode(new GoodVO { ID = 9, IconCode = icon }, plus));
}
