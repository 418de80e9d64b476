using Dawnmere.Protocol;
using Server.Data;

namespace Dawnmere.Realms.Tests;

/// <summary>Features that need a level, whatever a client requests.</summary>
public sealed class FeatureLevelTests() : RealmFixture(mapFile: TestMapFile.Create(featureLevel: 2))
{
    private const int TooLow = -19, NoCoins = -9, Missing = -6;

    [Fact]
    public void Wheel_medals_and_envelopes_require_a_level()
    {
        var anna = EnterWorld("anna", out var id);
        Assert.Equal((TooLow, TooLow, TooLow), Try());
        SendGmCommands(EnterWorld(GameMaster, out _), "-setlev anna 2");
        anna.Client.Wait((int)CMD_SPR_EXPCHANGE);
        Assert.Equal((NoCoins, Missing, Missing), Try());

        (int, int, int) Try()
        {
            var wheel = int.Parse(anna.Ask(CMD_SPR_XINGYUNCHOUJIANG, $"{id}").SVFields![0]);
            var medal = anna.Ask(CMD_SPR_PRESTIGE_MEDAL_UP, $"{id}").GetObject<PrestigeMedalData>()!.UpResultType;
            anna.Client.Send((int)CMD_SPR_FAHONGBAO,
                DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
            return (wheel, medal, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        }
    }
}
