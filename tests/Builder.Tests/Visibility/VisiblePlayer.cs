/*
 * Drives one game character over a bare test connection, so that the client under test has
 * somebody else to look at. The constructor does the whole entry in order: log in, create the
 * role, set level and place by chat command, then report the map as loaded. Afterwards the methods
 * send messages on that connection. Sprite is different: it reads ObjectsManager, which belongs to
 * the watching client, and is null while that client does not know this player.
 */
using Dawnmere.Realms.TestClients;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>A simulated player near the hero, without a client. He is a game master.</summary>
internal sealed class VisiblePlayer : IDisposable
{
    private readonly TestPlayer _player;
    private readonly string _name;
    private readonly int _map;

    public VisiblePlayer(StoryBot host, string account, int occupation, int map, Point position, int level = 40)
    {
        _player = new TestPlayer(host.Realm.Address);
        if (_player.LogIn(account, "secret") != 0) throw new IOException($"login of {account} failed");
        // The role is called like the account with a capital first letter: "bert" becomes "Bert",
        // the name that GM commands must use.
        _name = char.ToUpperInvariant(account[0]) + account[1..];
        _map = map;
        ID = _player.EnterWithNewRole(_name, occupation: occupation).RoleID;
        SendGmCommand($"setlev {_name} {level}");
        SendGmCommand($"moveto {map} {position.X} {position.Y}");
        // The server must have announced the map change before the map can be reported as loaded.
        _player.Client.Wait((int)CMD_SPR_MAPCHANGE);
        _player.ReportMapLoaded(ID);
    }

    public int ID { get; }

    public GSprite? Sprite => ObjectsManager.FindSprite(ID);

    /// <summary>
    /// The leading "-" is added here, so callers pass "setlev Bert 100" without it.
    /// </summary>
    public void SendGmCommand(string command) =>
        _player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-" + command }));

    public void Send(TCPGameServerCmds command, string text) => _player.Client.Send((int)command, text);

    /// <summary>Gets an item and equips or uses it.</summary>
    public void GetItem(int itemID, bool isEquipped)
    {
        SendGmCommand($"additem {_name} {itemID} 1");
        AddGoodsData item;
        // Other items may be announced first, so messages are read until the ID matches. The id in
        // that message is what equipping and using need.
        do item = _player.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (item.goodsID != itemID);
        if (isEquipped) Send(CMD_SPR_LOAD_EQUIP_NEW, $"{ID}:{item.id}:0");
        else _player.Client.Send((int)CMD_SPR_USEGOODS,
            DataHelper.ObjectToBytes(new CS_SprUseGoods { RoleId = ID, DbId = item.id, GoodsId = itemID, UseNum = 1 }));
    }

    public void LearnSkill(int skill)
    {
        SendGmCommand($"addmoney {_name} 1000");
        Send(CMD_SPR_UPSKILLLEVEL, $"{ID}:{skill}");
    }

    /// <summary>Starts an action: a skill, sitting down or an emote.</summary>
    public void Act(int action, int skill = 0, GSprite? enemy = null)
    {
        // The watching client must already know this player. Positions are divided by 100, so 4400
        // is sent as 44. Without an enemy he is his own target, and the enemy ID is -1.
        var position = Sprite!.Coordinate;
        var target = (enemy ?? Sprite!).Coordinate;
        _player.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(ID, _map, 0, action, position.X / 100, position.Y / 100,
            target.X / 100, target.Y / 100, 0, 0, skill, enemy?.RoleID ?? -1, skill > 0 ? 1 : 0, 0, 0).toBytes());
    }

    /// <summary>Waits until the server has handled all messages of this player.</summary>
    public void WaitUntilHandled() => _player.WaitUntilHandled();

    public void Dispose() => _player.Dispose();
}
