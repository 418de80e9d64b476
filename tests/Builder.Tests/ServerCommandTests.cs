using System.Reflection;
using System.Reflection.Emit;
using System.Text.RegularExpressions;
using Dawnmere.Scripts.Net;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The table of server commands is complete.</summary>
public sealed partial class ServerCommandTests
{
    /// <summary>Handlers in the program that no command calls, with the reason.</summary>
    private static readonly Dictionary<string, string> HandlersWithoutCommand = new()
    {
        ["GScene.ServerChangeMonsterPos"] = "used by scripts of other servers; here command 161 moves all sprites",
        ["GScene.ServerEnterAutoFightingProtect"] = "used by scripts of other servers; no command here needs it",
        ["GScene.ServerInjured"] = "other scripts pass single values; here the whole record is passed",
        ["GScene.ServerNewGoodsPack"] = "other scripts pass single values; here the whole record is passed",
        ["GScene.ServerStopGame"] = "for scripts that end the game; a lost connection ends the session by itself",
        ["GScene.ServerUpdateRoleMagicData"] = "used by scripts of other servers; here command 166 updates health and mana together",
        ["RoleInfoManager.ServerDelGoodsPacks"] = "for scripts that keep loot on the ground for a moment; here it flies to the bag",
    };

    private static readonly Dictionary<short, OpCode> Operations = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    [Fact]
    public void Every_handler_in_the_program_has_one_server_command()
    {
        var handled = new HashSet<MethodBase>();
        var pending = new Queue<MethodBase>(ServerCommands.Table.Select(static row => row.Handler.Method));
        while (pending.TryDequeue(out var method))
        {
            if (!handled.Add(method) || method.Module != typeof(ServerCommands).Module)
                continue;
            var typeArguments = method.DeclaringType?.GetGenericArguments();
            var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
            foreach (var token in MethodsUsedBy(method))
                pending.Enqueue(method.Module.ResolveMethod(token, typeArguments, methodArguments)!);
        }
        // Leave out the methods that the program calls itself.
        var program = typeof(GScene).Assembly.GetTypes();
        var calledByProgram = program.SelectMany(static type => type.GetMethods(Declared))
            .SelectMany(method => MethodsUsedBy(method).Where(token => token != method.MetadataToken)).ToHashSet();
        var unhandled = from type in program
                        from method in type.GetMethods(Declared)
                        where method.IsPublic && type.IsVisible && HandlerName().IsMatch(method.Name) && DoesSomething(method)
                            && !method.IsDefined(typeof(ObsoleteAttribute)) && !calledByProgram.Contains(method.MetadataToken)
                            && !handled.Contains(method)
                        select $"{type.Name}.{method.Name}";
        Assert.Equal(HandlersWithoutCommand.Keys.Order(), unhandled.Order());
        Assert.Equal([], ServerCommands.Table.GroupBy(static row => row.Number).Where(static rows => rows.Count() > 1)
            .Select(static rows => rows.Key));
    }

    /// <summary>After standby the warnings of attacks would otherwise appear minutes late.</summary>
    [Fact]
    public void Time_from_the_server_corrects_a_slow_clock()
    {
        var serverTime = TimeManager.GetCorrectDateTime().AddHours(1);
        try
        {
            ServerCommands.Table.Single(static row => row.Number == TCPGameServerCmds.CMD_SYNC_TIME_BY_SERVER)
                .Dispatch(new SVSocketConnectEventArgs { SVFields = [$"{serverTime.Ticks}"] });
            Assert.InRange(TimeManager.GetCorrectDateTime(), serverTime, serverTime.AddMinutes(1));
        }
        finally
        {
            TimeManager.LocalTimeSubServerTime = 0;
        }
    }

    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Some methods only exist for other scripts and are empty.</summary>
    private static bool DoesSomething(MethodInfo method) => method.GetMethodBody()?.GetILAsByteArray() is { Length: > 2 };

    /// <summary>Tokens of the methods that a method calls or passes on.</summary>
    private static IEnumerable<int> MethodsUsedBy(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var position = 0; position < code.Length;)
        {
            var operation = code[position] == 0xFE ? Operations[(short)(0xFE00 | code[position + 1])] : Operations[code[position]];
            position += operation.Size;
            if (operation.OperandType == OperandType.InlineMethod) yield return BitConverter.ToInt32(code, position);
            position += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, position),
                _ => 4,
            };
        }
    }

    [GeneratedRegex("^(Server|Sever|Recv)[A-Z]|(Respond|Commond)$")]
    private static partial Regex HandlerName();
}
