namespace ZaVidaRideva.GameEngine.Scene;

// Methods that scripts of other editions call. They have no function in this game and return neutral values.
public partial class GScene
{
    public Point SectionCenter => default;

    public Point GetMapPoint() => default;

    public static Point GetMapCursorPoint(Point p) => p;

    public static int GetSubX(int dir) => 0;

    public static int GetSubY(int dir) => 0;

    /// <summary>Returns 0.5 for walking and 2 for all other actions.</summary>
    public static double GetLinearMoveSpeed(GSprite sprite, GActions action) => action == GActions.Walk ? 0.5 : 2;

    public void ChangeRolePKModel() { }

    public void OnFollowMoveChanged(int roleID, int x, int y, int dir) { }

    public void OnFollowMoveEnd(int roleID, int x, int y) { }

    public void AddYinDaoZhiYin(float startX, float startY, float endX, float endY) { }

    public void AddHuangDiDec(GSprite sprite) { }

    public void AddHuangHouDec(GSprite sprite) { }

    public void RemoveHuangHouDec(GSprite sprite) { }

    public void UpdateHuangChengDeco(GSprite sprite, RoleData roleData) { }

    public void ChangeSpeedRate(int roleID, double speedRate) { }

    public void ServerStartMeditate(int roleID, int meditateState) { }

    public void ServerChgHuangDiRoleID(int oldHuangDiRoleID, int huangDiRoleID) { }

    public void ServerChangeBHLingDi(int oldBHID, int lingDiID, int bhid, int zoneID, string bhName, int tax) { }

    public void ServerJieriChengHaoChanged(int roleID, int jieriChengHao) { }

    public void ServerPlayDeco(int roleID, int decoID, int decoType, int toBody, int toX, int toY, int shakeMap, int toX1, int toY1,
        int moveTicks, int alphaTicks)
    { }
}
