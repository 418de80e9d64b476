namespace Dawnmere.Game;

public sealed partial class MonsterInfoManager
{
    /// <summary>Content of a monster's nameplate.</summary>
    public sealed class HUDMonsterInfoData(HUDMonsterInfo widgets)
    {
        public HUDMonsterInfo hudMonsterInfo => widgets;

        public int roleID { get; private set; }

        public int monsterID { get; private set; }

        public string? name { get; private set; }

        public string? chengHao { get; private set; }

        /// <summary>Length of the life bar at the last full update, from 0 to 1. 0 if it is hidden.</summary>
        public float life { get; private set; }

        /// <summary>Length of the shield bar at the last full update, from 0 to 1.</summary>
        public float hudun { get; private set; }

        /// <summary>Life of the monster at the last full update.</summary>
        internal double LastUpdatedLife { get; set; } = -1;

        public Transform? Anchor { get => widgets.lookAtCamera!.Anchor; set => widgets.lookAtCamera!.Anchor = value; }

        /// <summary>Sets the height of the nameplate.</summary>
        public void setLocalPosition(float y) => widgets.lookAtCamera!.baseHeight = y;

        public void SetData(int roleID, int monsterID, string? name, Color nameColor, string? chengHao, float life,
            string lifeName, float hudun, string? hudunName, float height, int wuXing, int fontSize)
        {
            this.roleID = roleID;
            this.monsterID = monsterID;
            this.name = name;
            this.chengHao = chengHao;
            this.life = life;
            this.hudun = hudun;
            var weakened = Global.Data.SystemMonsters.GetValueOrDefault(roleID)?.ShenLongXueMaiDebuffEndTicks ?? 0;
            widgets.RefreshUI(name, nameColor, chengHao, life, lifeName, hudun, hudunName, height, weakened, wuXing, fontSize);
        }

        public void SetOtherName(string? name, Color color, string? chengHao, int wuXing, int fontSize)
        {
            this.name = name;
            this.chengHao = chengHao;
            life = 0;
            hudun = 0;
            widgets.SetOtherName(name, color, chengHao, wuXing, fontSize);
        }

        public void PlayJingYuanEffect(int effect) => widgets.SetEffect(HeadEffects.Essence, effect);
    }
}
