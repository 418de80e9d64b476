using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The server's configuration, including the edition of the game.</summary>
[ProtoContract]
public partial class GameConfigs
{
    [ProtoMember(1)] public int SongShenControl;
    [ProtoMember(2)] public List<int> XinFuControlDataList = [];
}
