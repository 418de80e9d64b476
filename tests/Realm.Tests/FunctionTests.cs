using Dawnmere.Protocol;
using Server.Data;

namespace Dawnmere.Realms.Tests;

/// <summary>Some things wait for a level, whatever a client asks for.</summary>
public sealed class FunctionTests() : RealmFixture(world: WorldTests.MakeWorld(functionLevel: 2))
{
    private const int TooLow = -19, NoCoins = -9, Missing = -6;

    [Fact]
    public void TheWheelMedalsAndEnvelopesWaitForTheirLevel()
    {
        var anna = Playing("anna", out var id);
        Assert.Equal((TooLow, TooLow, TooLow), Try());
        Order(Playing(Master, out _), "-setlev anna 2");
        anna.Client.Wait((int)CMD_SPR_EXPCHANGE);
        Assert.Equal((NoCoins, Missing, Missing), Try());

        (int, int, int) Try()
        {
            var wheel = int.Parse(anna.Ask(CMD_SPR_XINGYUNCHOUJIANG, $"{id}").SVFields![0]);
            var medal = anna.Ask(CMD_SPR_PRESTIGE_MEDAL_UP, $"{id}").GetObject<PrestigeMedalData>()!.UpResultType;
            anna.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
            return (wheel, medal, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        }
    }
}
