using Dawnmere.Realms.TestClients;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Somebody in sight to whom things happen. He is a master, and has no window.</summary>
internal sealed class VisiblePlayer : IDisposable
{
    private readonly TestPlayer _player;
    private readonly string _name;
    private readonly int _map;

    public VisiblePlayer(StoryBot host, string account, int occupation, int map, Point place, int level = 40)
    {
        _player = new TestPlayer(host.Realm.Address);
        if (_player.LogIn(account, "secret") != 0) throw new IOException("he is not let in");
        _name = char.ToUpperInvariant(account[0]) + account[1..];
        _map = map;
        ID = 0;
        ID = _player.EnterWithNewRole(_name, occupation: occupation).RoleID;
        Order($"setlev {_name} {level}");
        Order($"moveto {map} {place.X} {place.Y}");
        _player.Client.Wait((int)CMD_SPR_MAPCHANGE);
        _player.ReportMapLoaded(ID);
    }

    public int ID { get; }

    public GSprite? Shown => ObjectsManager.FindSprite(ID);

    public void Order(string line) => _player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-" + line }));

    public void Send(TCPGameServerCmds command, string text) => _player.Client.Send((int)command, text);

    /// <summary>Gets something, and uses or wears it.</summary>
    public void Take(int thing, bool wears)
    {
        Order($"additem {_name} {thing} 1");
        AddGoodsData item;
        do item = _player.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (item.goodsID != thing);
        if (wears) Send(CMD_SPR_LOAD_EQUIP_NEW, $"{ID}:{item.id}:0");
        else _player.Client.Send((int)CMD_SPR_USEGOODS, DataHelper.ObjectToBytes(new CS_SprUseGoods { RoleId = ID, DbId = item.id, GoodsId = thing, UseNum = 1 }));
    }

    public void Learn(int skill)
    {
        Order($"addmoney {_name} 1000");
        Send(CMD_SPR_UPSKILLLEVEL, $"{ID}:{skill}");
    }

    /// <summary>Casts a skill, sits down or greets.</summary>
    public void Act(int action, int skill = 0, GSprite? foe = null)
    {
        var at = Shown!.Coordinate;
        var aim = (foe ?? Shown!).Coordinate;
        _player.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(ID, _map, 0, action, at.X / 100, at.Y / 100,
            aim.X / 100, aim.Y / 100, 0, 0, skill, foe?.RoleID ?? -1, skill > 0 ? 1 : 0, 0, 0).toBytes());
    }

    /// <summary>All that he has sent is heard.</summary>
    public void Settle() => _player.WaitUntilHandled();

    public void Dispose() => _player.Dispose();
}
