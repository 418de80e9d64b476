namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Data for the server selection.</summary>
public class XuanFuServerData
{
    public BuffServerInfo? RecommendServer;
    public BuffServerInfo? LastServer;
    public List<BuffServerInfo>? RecordServerInfos;
    public List<BuffServerInfo>? RecommendServerInfos;
    public List<BuffServerInfo>? ServerInfos;
    public string? ClientInfo;

    /// <summary>Characters of the account, by server.</summary>
    public Dictionary<int, ClientLoginServerRoleInfo>? ServerRoleInfos;
}
