namespace KyAudio;

/// <summary>Names of sounds for windows and UI events.</summary>
public static class KyAudioConst
{
    public const string ClickButton1 = "ClickButton1";
    public const string ClickButton2 = "ClickButton2";
    public const string Button_Function = "button_function";
    public const string Button_Tab = "button_tab";
    public const string Trade_Buy = "Trade_Buy";
    public const string Trade_Sell = "Trade_Sell";

    public const string UI_Open = "ui_open";
    public const string UI_Paper = "ui_paper";
    public const string UI_Marry = "ui_marry";
    public const string UI_Role = "ui_role";
    public const string UI_LianLu = "ui_lianlu";
    public const string UI_DaBao = "ui_dabao";
    public const string UI_ChengJiu = "ui_chengjiu";
    public const string UI_Mall = "ui_mall";
    public const string UI_SpecialActivity = "ui_specialactivity";
    public const string UI_LiXianShouYi = "ui_lixianshouyi";
    public const string UI_Activity = "ui_activity";
    public const string UI_TieJiang = "ui_tiejiang";
    public const string UI_HeCheng = "ui_hecheng";

    public const string DoHua_Get_ChengJiu = "dohua_get_chengjiu";
    public const string TeXiao_NeiGongLevelUp = "texiao_neigonglevelup";
    public const string TeXiao_LevelUp = "texiao_levelup";
    public const string TeXiao_XunBaoOne = "texiao_xunbaoone";
    public const string TeXiao_XunBaoGoods = "texiao_xunbaogoods";
    public const string TeXiao_QiYu = "texiao_qiyu";
    public const string TeXiao_MiJuan = "texiao_mijuan";
    public const string TeXiao_Succeed = "texiao_succeed";
    public const string TeXiao_Failed = "texiao_failed";
    public const string TeXiao_TuJian = "texiao_tujian";
    public const string TeXiao_Star = "texiao_star";
    public const string FB_Victory = "FB_Victory";
    public const string FB_Fail = "FB_Fail";
}
