using System.Reflection;
using System.Runtime.Loader;
using Dawnmere.Engine;
using Dawnmere.Scripts.Windows;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Builder.Tests;

/// <summary>A second client beside the first: the whole game is loaded again into this process, with static fields of its own. Both use the
/// same server and the same clock.</summary>
internal sealed class SecondClient : AssemblyLoadContext
{
    public static dynamic Open(StoryBot host, int occupation, string account) => Activator.CreateInstance(
        new SecondClient().LoadFromAssemblyName(typeof(SecondPlayer).Assembly.GetName()).GetType(typeof(SecondPlayer).FullName!)!,
            Device.DataPath, GamePackage.Folder, occupation, account, host.Realm.Address.Port, host.Time)!;

    /// <summary>The game's assemblies are loaded a second time, all others are shared.</summary>
    protected override Assembly? Load(AssemblyName name) => name.Name!.StartsWith("Dawnmere", StringComparison.Ordinal)
        ? LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll"))
        : null;
}

/// <summary>The player at the second client. Tests call it dynamically, so parameters and results must not have types of the
/// game.</summary>
public sealed class SecondPlayer : IDisposable
{
    private readonly StoryBot _bot;

    public SecondPlayer(string package, string folder, int occupation, string account, int port, FakeTimeProvider time)
    {
        Device.DataPath = package;
        SettingsStore.FilePath = Path.Combine(folder, "other.json");
        GamePackage.Open(Path.Combine(package, "StreamingAssets"));
        _bot = new StoryBot(occupation, account, port, time);
    }

    public int ID => Global.Data.RoleID;

    public string Name => Global.Data.RoleName;

    public bool IsWaiting => _bot.IsWaiting;

    public bool IsInWorld => StoryBot.IsInWorld;

    public int MapCode => Global.Data.GameScene?.MapCode ?? 0;

    public List<string> Errors => _bot.Problems;

    public void RunFrame(double seconds) => _bot.RunFrame(seconds);

    public void SendGmCommand(string command) => StoryBot.SendGmCommand(command);

    /// <summary>Equips an item, mounts, or calls a pet.</summary>
    public void UseItem(int itemID) =>
        GoodsInfo.UseOrEquip(Global.Data.roleData!.GoodsDataList!.Find(item => item.GoodsID == itemID)!,
            ConfigGoods.GetGoodsXmlNodeByID(itemID)!);

    public bool HasItem(int itemID) => Global.Data.roleData!.GoodsDataList!.Exists(item => item.GoodsID == itemID);

    public void CastSkill(int skill) => Global.Data.GameScene!.ExternalSkillAttack(skill, true, 3, 3);

    public void LearnSkill(int skill) =>
        GameInstance.Game.Send(ZaVidaRideva.GameEngine.Network.TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{Global.Data.RoleID}:{skill}",
            inWorld: true);

    public bool HasBuff(int buff) => Global.IsBufferExist(buff);

    public void LoseConnection() => GameInstance.Game.PingTimeOut();

    public bool CanSee(int id) => ObjectsManager.FindSprite(id) != null;

    public Dictionary<string, string> DumpState() => ClientStateDump.Dump();

    public Dictionary<string, string> DumpOwnState() => ClientStateDump.DumpOwn();

    public void Dispose() => _bot.Dispose();
}
