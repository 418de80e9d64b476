namespace UI;

/// <summary>The opening sound of a panel. The sound is named like the value, in lower case.</summary>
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
