namespace UI;

/// <summary>How a panel sounds when it opens. The sound is named like the value, in small letters.</summary>
public enum OpenSoundType
{
    None,
    UI_Open,
    UI_Paper,
    UI_Marry,
    UI_LianLu,
    UI_DaBao,
    UI_ChengJiu,
    UI_Mall,
    UI_SpecialActivity,
    UI_LiXianShouYi,
    UI_Activity,
    UI_Role,
    UI_TieJiang,
    UI_HeCheng,
}
