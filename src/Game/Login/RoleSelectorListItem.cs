namespace Dawnmere.Game;

/// <summary>A row of the list: a character, or a place for a new one.</summary>
public class RoleSelectorListItem : UserControl
{
    private static readonly string[] OccupationImageNames = ["zhanshi", "fashi", "daoshi", "liemoren"];

    public GButton Button = null!;
    public UISprite BackNorImage = null!;
    public ShowNetImage Face = null!;
    public UILabel Level = null!, RoleName = null!, Hint = null!;

    private int _rebirths, _level;

    public int RoleID { get; private set; } = -1;

    public int Occupation { get; private set; }

    public int Sex { get; private set; }

    /// <summary>Whether the place is free.</summary>
    public bool HintToCreate { get; private set; }

    /// <summary>Seconds until the character is deleted; -1 if he will not be.</summary>
    public int DeleteDeltaTicks { get; set; } = -1;

    public string LevelText => _rebirths < 1 ? string.Format(Global.GetLang("{0}级"), _level)
        : string.Format(Global.GetLang("{0}转"), _rebirths) + string.Format(Global.GetLang("{0}级"), _level);

    public static bool CanRename => ConfigSystemParam.GetSystemParamByName("ReNameOpen") != "0";

    internal void SetRole(SelectRoleData? role)
    {
        HintToCreate = role == null;
        RoleID = role?.roleID ?? -1;
        DeleteDeltaTicks = role?.deleteTick ?? -1;
        Occupation = role?.occ ?? 0;
        Sex = role?.sex ?? 0;
        _rebirths = role?.shenGe ?? 0;
        _level = role?.level ?? 0;
        RoleName.text = role?.name ?? "";
        if (role == null)
            return;
        var sex = role.sex == 0 ? "nan" : "nv";
        Face.URL = $"NetImages/Face/selectionrole_{sex}{OccupationImageNames.ElementAtOrDefault(role.occ)}.png";
    }

    public void Refresh(bool isSelected)
    {
        Button.Pressed = isSelected && !HintToCreate;
        BackNorImage.alpha = HintToCreate ? 0 : 1;
        Face.Host.SetActive(!HintToCreate);
        Hint.Host.SetActive(HintToCreate);
        Level.text = HintToCreate ? "" : $"{LevelText}  {Global.GetOccupationStr(Occupation)}";
        ShowDeletionState();
    }

    /// <summary>A character marked for deletion has a grey portrait and a faint name.</summary>
    public void ShowDeletionState()
    {
        RoleName.alpha = DeleteDeltaTicks >= 0 ? 0.45f : 1;
        Face.ToGrayBitmap = DeleteDeltaTicks >= 0;
    }
}
