namespace Dawnmere.Game;

/// <summary>Folders of the table tool. "{0}" stands for the project's data folder.</summary>
public static class ProtoConfig
{
    public const string BaseXmlClassPath = "{0}/Scripts/ZaVidaRideva/GameFramework/Config/ProtoBuff/";
    public const string BaseXmlPath = "{0}/UIResources/NewConfig/Config/GameRes/";
    public const string BaseXmlFilePath = "{0}/UIResources/NewConfig/Config/GameRes/Config/";
    public const string BaseXmlByteFilePath = "{0}/UIResources/NewConfig/Config/GameRes/ConfigBytes/";
}
