using System.Reflection;
using System.Runtime.Loader;
using Dawnmere.Engine;
using Dawnmere.Scripts.Windows;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Builder.Tests;

/// <summary>A second player beside the first: the whole game once more in this process, with a world of its own, in the same realm and on the same clock.</summary>
internal sealed class SecondClient : AssemblyLoadContext
{
    public static dynamic Open(StoryBot host, int occupation, string account) => Activator.CreateInstance(
        new SecondClient().LoadFromAssemblyName(typeof(SecondPlayer).Assembly.GetName()).GetType(typeof(SecondPlayer).FullName!)!,
            Device.DataPath, GamePackage.Folder, occupation, account, host.Realm.Address.Port, host.Time)!;

    /// <summary>What is written here is there twice, and everything else once.</summary>
    protected override Assembly? Load(AssemblyName name) => name.Name!.StartsWith("Dawnmere", StringComparison.Ordinal)
        ? LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll")) : null;
}

/// <summary>Who sits there. Whoever calls it sees only plain values of it.</summary>
public sealed class SecondPlayer : IDisposable
{
    private readonly StoryBot _life;

    public SecondPlayer(string package, string folder, int occupation, string account, int port, FakeTimeProvider time)
    {
        Device.DataPath = package;
        SettingsStore.FilePath = Path.Combine(folder, "other.json");
        GamePackage.Open(Path.Combine(package, "StreamingAssets"));
        _life = new StoryBot(occupation, account, port, time);
    }

    public int ID => Global.Data.RoleID;

    public string Name => Global.Data.RoleName;

    public bool IsWaiting => _life.IsWaiting;

    public bool IsInWorld => StoryBot.IsInWorld;

    public int Land => Global.Data.GameScene?.MapCode ?? 0;

    public List<string> Complaints => _life.Problems;

    public void Show(double seconds) => _life.RunFrame(seconds);

    public void Order(string line) => StoryBot.SendGmCommand(line);

    /// <summary>He rides what he has just got, or calls his pet with it.</summary>
    public void Use(int thing) => GoodsInfo.UseOrEquip(Global.Data.roleData!.GoodsDataList!.Find(item => item.GoodsID == thing)!, ConfigGoods.GetGoodsXmlNodeByID(thing)!);

    public bool Has(int thing) => Global.Data.roleData!.GoodsDataList!.Exists(item => item.GoodsID == thing);

    public void Cast(int skill) => Global.Data.GameScene!.ExternalSkillAttack(skill, true, 3, 3);

    public void Learn(int skill) => GameInstance.Game.Send(ZaVidaRideva.GameEngine.Network.TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{Global.Data.RoleID}:{skill}", inWorld: true);

    public bool IsBlessed(int state) => Global.IsBufferExist(state);

    public void LoseLine() => GameInstance.Game.PingTimeOut();

    public bool Sees(int id) => ObjectsManager.FindSprite(id) != null;

    public Dictionary<string, string> Know() => ClientStateDump.Take();

    public Dictionary<string, string> KnowHimself() => ClientStateDump.TakeOwn();

    public void Dispose() => _life.Dispose();
}
