namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What the player chooses a server from.</summary>
public class XuanFuServerData
{
    public BuffServerInfo? RecommendServer;
    public BuffServerInfo? LastServer;
    public List<BuffServerInfo>? RecordServerInfos;
    public List<BuffServerInfo>? RecommendServerInfos;
    public List<BuffServerInfo>? ServerInfos;
    public string? ClientInfo;

    /// <summary>The roles of the account, by server.</summary>
    public Dictionary<int, ClientLoginServerRoleInfo>? ServerRoleInfos;
}
