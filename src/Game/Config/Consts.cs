namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>File names and registered names of the configuration bundles.</summary>
public static class Consts
{
    public const string LOGIN_RES_FILE = "LoginRes.awb";
    public const string LOGIN_RES_NAME = "LoginRes";
    public const string LANG_RES_FILE = "Language.awb";
    public const string LANG_RES_NAME = "Language";
    public const string GAME_RES_FILE = "GameRes.awb";
    public const string GAME_RES_NAME = "GameRes";
    public const string GAME_RES_FILE_VO = "GameRes_VO.awb";
    public const string GAME_RES_NAME_VO = "GameRes_VO";
    public const string INDEX_RES_FILE = "index.awb";
    public const string INDEX_RES_NAME = "index";
    public const string ISOLATE_RES_FILE = "IsolateRes.awb";
    public const string ISOLATE_RES_NAME = "IsolateRes";
    public const string ISOLATE_RES_FILE_VO = "IsolateRes_VO.awb";
    public const string ISOLATE_RES_NAME_VO = "IsolateRes_VO";
    public const string GAME_PROTORES_FILE = "GameProtoRes.awb";
    public const string GAME_PROTORES_NAME = "GameProtoRes";

    /// <summary>Secret for signing requests to the platform. Set at program start; never log it.</summary>
    public static string HTTP_MD5_KEY { get; set; } = "";

    /// <summary>Secret for signing requests to the voice message server. Set at program start; never log it.</summary>
    public static string VOICE_MD5_KEY { get; set; } = "";
}
