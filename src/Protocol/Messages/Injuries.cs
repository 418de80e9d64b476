namespace Server.Data;

/// <summary>Tells that a skill has hit a target.</summary>
public class SpriteHitedData : ProtoMessage
{
    /// <summary>The role or monster that used the skill.</summary>
    public int roleId;

    public int enemy;
    public int enemyX;
    public int enemyY;
    public int magicCode;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleId);
        fields.Int(2, ref enemy);
        fields.Int(3, ref enemyX);
        fields.Int(4, ref enemyY);
        fields.Int(5, ref magicCode);
    }
}

/// <summary>Tells that a skill has hit several targets.</summary>
public class SpriteHitedDataEx : ProtoMessage
{
    public int roleId;
    public int magicCode;
    public List<SpriteHitedInnerData>? enemys = [];

    public int getMySize() => getBytesSize();

    public void AddEnemy(int enemy, int enemyX, int enemyY) => (enemys ??= []).Add(new(enemy, enemyX, enemyY));

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleId);
        fields.Int(2, ref magicCode);
        fields.Messages(3, ref enemys);
    }
}

/// <summary>One target in <see cref="SpriteHitedDataEx"/>.</summary>
public class SpriteHitedInnerData(int enemy, int enemyX, int enemyY) : ProtoMessage
{
    public int enemy = enemy;
    public int enemyX = enemyX;
    public int enemyY = enemyY;

    public SpriteHitedInnerData() : this(0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref enemy);
        fields.Int(2, ref enemyX);
        fields.Int(3, ref enemyY);
    }
}

/// <summary>Tells that a role or monster has taken damage.</summary>
public class SpriteInjuredData : ProtoMessage
{
    public int attackerRoleID;
    public int injuredRoleID;
    public int burst;
    public int injure;

    /// <summary>The life that remains.</summary>
    public long injuredRoleLife;

    public int attackerLevel;
    public int hitToGridX;
    public int hitToGridY;

    /// <summary>Above 0 if the hit interrupts the player's gathering.</summary>
    public int stopCaiJi;

    public int yuanInjure;
    public int enemyFakeRoleID;
    public int Boss_ExtraInjure;
    public int SlicDamage;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref attackerRoleID);
        fields.Int(2, ref injuredRoleID);
        fields.Int(3, ref burst);
        fields.Int(4, ref injure);
        fields.Long(5, ref injuredRoleLife);
        fields.Int(6, ref attackerLevel);
        fields.Int(7, ref hitToGridX);
        fields.Int(8, ref hitToGridY);
        fields.Int(9, ref stopCaiJi);
        fields.Int(10, ref yuanInjure);
        fields.Int(11, ref enemyFakeRoleID);
        fields.Int(12, ref Boss_ExtraInjure);
        fields.Int(13, ref SlicDamage);
    }
}

/// <summary>Tells the current life and magic of a role or monster after a change.</summary>
public class SpriteRelifeData : ProtoMessage
{
    public int roleID;
    public int x;
    public int y;
    public int direction;
    public long lifeV;
    public long magicV;
    public int force;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref x);
        fields.Int(3, ref y);
        fields.Int(4, ref direction);
        fields.Long(5, ref lifeV);
        fields.Long(6, ref magicV);
        fields.Int(7, ref force);
    }
}
