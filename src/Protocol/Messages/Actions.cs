/*
 * Messages about movement and combat: the action of a sprite, a request to attack, the result of
 * an attack and the use of a skill. Each class holds plain fields and lists them in Fields under a
 * number, which ties a value to its place in the serialized message. TCPCmdHandler decodes three
 * of them on arrival; SpriteAttackData is not in its table.
 */
namespace Server.Data;

/// <summary>An action of a sprite, such as casting a skill. Positions are cells, except for realEnemyX and realEnemyY in cm.</summary>
public class SpriteActionData(
    int roleID, int mapCode, int direction, int action, int toX, int toY, int targetX, int targetY, int yAngle, long
    clientTicks, int magicCode, int enemyID, int isAttack, int realEnemyX, int realEnemyY)
    : ProtoMessage
{
    /// <summary>
    /// In these initializers the right-hand name is the constructor parameter, while in Fields the
    /// same name means the field. Most parameters are int, so two swapped arguments compile without
    /// a warning.
    /// </summary>
    public int roleID = roleID;
    public int mapCode = mapCode;
    public int direction = direction;
    public int action = action;
    public int toX = toX;
    public int toY = toY;
    public int targetX = targetX;
    public int targetY = targetY;
    public int yAngle = yAngle;
    public long clientTicks = clientTicks;

    /// <summary>The ID of the skill; below 1 if none.</summary>
    public int magicCode = magicCode;

    public int enemyID = enemyID;
    public int isAttack = isAttack;
    public int realEnemyX = realEnemyX;
    public int realEnemyY = realEnemyY;

    /// <summary>
    /// A class with a primary constructor gets no parameterless one by itself. This one allows an
    /// empty message to be created, with 0 in its fields.
    /// </summary>
    public SpriteActionData() : this(0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)
    {
    }

    /// <summary>
    /// Passes fields by reference, so the same list can serve to read values out and to put values
    /// in. A field that is missing here is not transferred.
    /// </summary>
    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref mapCode);
        fields.Int(3, ref direction);
        fields.Int(4, ref action);
        fields.Int(5, ref toX);
        fields.Int(6, ref toY);
        fields.Int(7, ref targetX);
        fields.Int(8, ref targetY);
        fields.Int(9, ref yAngle);
        // A ref argument must have exactly the parameter's type, so a field that changes between
        // int and long needs the other call, too.
        fields.Long(10, ref clientTicks);
        fields.Int(11, ref magicCode);
        fields.Int(12, ref enemyID);
        fields.Int(13, ref isAttack);
        fields.Int(14, ref realEnemyX);
        fields.Int(15, ref realEnemyY);
    }
}

/// <summary>Request to attack an enemy.</summary>
public class SpriteAttackData : ProtoMessage
{
    public int roleID;
    public int roleX;
    public int roleY;
    public int enemy;
    public int enemyX;
    public int enemyY;
    public int realEnemyX;
    public int realEnemyY;
    public int magicCode;
    public long clientTicks;

    /// <summary>
    /// The numbers belong to this class alone: magicCode is 9 here, but 11 in SpriteActionData and
    /// 3 in SpriteMagicCodeData.
    /// </summary>
    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref roleX);
        fields.Int(3, ref roleY);
        fields.Int(4, ref enemy);
        fields.Int(5, ref enemyX);
        fields.Int(6, ref enemyY);
        fields.Int(7, ref realEnemyX);
        fields.Int(8, ref realEnemyY);
        fields.Int(9, ref magicCode);
        fields.Long(10, ref clientTicks);
    }
}

/// <summary>The result of an attack.</summary>
public class SpriteAttackResultData : ProtoMessage
{
    public int enemy;
    public int burst;
    public int injure;
    public long enemyLife;
    public long newExperience;
    public long experience;
    public int newLevel;
    public int yuanInjure;

    /// <summary>
    /// Both sides must agree on these numbers, so a new field should take an unused one instead of
    /// shifting the others.
    /// </summary>
    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref enemy);
        fields.Int(2, ref burst);
        fields.Int(3, ref injure);
        fields.Long(4, ref enemyLife);
        fields.Long(5, ref newExperience);
        fields.Long(6, ref experience);
        fields.Int(7, ref newLevel);
        fields.Int(8, ref yuanInjure);
    }
}

/// <summary>Tells that a role or monster has used a skill.</summary>
public class SpriteMagicCodeData : ProtoMessage
{
    public int roleID;
    public int mapCode;
    public int magicCode;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref mapCode);
        fields.Int(3, ref magicCode);
    }
}
