using System.Reflection;
using System.Reflection.Emit;
using System.Text.RegularExpressions;
using Dawnmere.Scripts.Net;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Whatever the program does at the server's word has a row in the table of commands.</summary>
public sealed partial class CommandTests
{
    /// <summary>What no row names, and why.</summary>
    private static readonly Dictionary<string, string> Elsewhere = new()
    {
        ["GScene.ServerChangeMonsterPos"] = "scripts of other servers; here 161 moves everybody",
        ["GScene.ServerEnterAutoFightingProtect"] = "scripts of other servers; no command has it",
        ["GScene.ServerInjured"] = "scripts name each value; here the record comes whole",
        ["GScene.ServerNewGoodsPack"] = "scripts name each value; here the record comes whole",
        ["GScene.ServerStopGame"] = "scripts that end the game; a line that breaks ends its session itself",
        ["GScene.ServerUpdateRoleMagicData"] = "scripts of other servers; here 166 brings life and magic together",
        ["RoleInfoManager.ServerDelGoodsPacks"] = "scripts that let a pack lie for a moment; here it flies to the bag",
    };

    private static readonly Dictionary<short, OpCode> Operations = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    [Fact]
    public void Everything_that_a_server_can_tell_is_heard_once()
    {
        var heard = new HashSet<MethodBase>();
        var open = new Queue<MethodBase>(Commands.Table.Select(static row => row.Handler.Method));
        while (open.TryDequeue(out var method))
            if (heard.Add(method) && method.Module == typeof(Commands).Module)
                foreach (var token in Calls(method))
                    open.Enqueue(method.Module.ResolveMethod(token, method.DeclaringType?.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null)!);
        // What the program hears itself, and what is a part of something else.
        var program = typeof(GScene).Assembly.GetTypes();
        var own = program.SelectMany(static type => type.GetMethods(Declared)).SelectMany(method => Calls(method).Where(token => token != method.MetadataToken)).ToHashSet();
        var unheard = from type in program
                      from method in type.GetMethods(Declared)
                      where method.IsPublic && type.IsVisible && Told().IsMatch(method.Name) && DoesSomething(method)
                          && !method.IsDefined(typeof(ObsoleteAttribute)) && !own.Contains(method.MetadataToken) && !heard.Contains(method)
                      select $"{type.Name}.{method.Name}";
        Assert.Equal(Elsewhere.Keys.Order(), unheard.Order());
        Assert.Equal([], Commands.Table.GroupBy(static row => row.Number).Where(static rows => rows.Count() > 1).Select(static rows => rows.Key));
    }

    /// <summary>A machine that has slept would else show for minutes too late where a blow falls.</summary>
    [Fact]
    public void Each_sign_of_the_servers_life_mends_a_clock_that_is_behind()
    {
        var told = TimeManager.GetCorrectDateTime().AddHours(1);
        try
        {
            Commands.Table.Single(static row => row.Number == TCPGameServerCmds.CMD_SYNC_TIME_BY_SERVER)
                .Dispatch(new SVSocketConnectEventArgs { SVFields = [$"{told.Ticks}"] });
            Assert.InRange(TimeManager.GetCorrectDateTime(), told, told.AddMinutes(1));
        }
        finally
        {
            TimeManager.LocalTimeSubServerTime = 0;
        }
    }

    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Some names are kept for scripts and have nothing to do.</summary>
    private static bool DoesSomething(MethodInfo method) => method.GetMethodBody()?.GetILAsByteArray() is { Length: > 2 };

    /// <summary>The methods that one names, to call them or to hand them on.</summary>
    private static IEnumerable<int> Calls(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length;)
        {
            var operation = code[at] == 0xFE ? Operations[(short)(0xFE00 | code[at + 1])] : Operations[code[at]];
            at += operation.Size;
            if (operation.OperandType == OperandType.InlineMethod) yield return BitConverter.ToInt32(code, at);
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    [GeneratedRegex("^(Server|Sever|Recv)[A-Z]|(Respond|Commond)$")]
    private static partial Regex Told();
}
