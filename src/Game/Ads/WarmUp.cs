using System.Reflection;
using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Ads;

/// <summary>
/// The start of the layer runs some hundred methods once. Compiled on the main thread they would cost it many times what they do, in the
/// middle of the splash; here another core has them ready before. On a thread of its own, because nobody must wait for it.
/// </summary>
public static class WarmUp
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>What the layer is the first to use.</summary>
    private static readonly Type[] Used =
    [
        typeof(QelFAppInfo), typeof(QelFTimeUtils), typeof(QelValueUtils), typeof(QelCoroutineUtil), typeof(Loom), typeof(TimeManager),
        typeof(DPLoopThread), typeof(ConfigParisAdRawMeta), typeof(QelLifecycleManager), typeof(QelGdpr), typeof(LayoutInfoHelper),
    ];

    public static void Begin() => new Thread(Compile) { IsBackground = true, Name = "Adverts" }.Start();

    private static void Compile()
    {
        foreach (var type in typeof(WarmUp).Assembly.GetTypes())
        {
            if (type.Namespace == typeof(WarmUp).Namespace && !type.IsSubclassOf(typeof(Delegate))) Compile(type);
        }

        Array.ForEach(Used, Compile);
    }

    private static void Compile(Type type)
    {
        if (type.ContainsGenericParameters) return;
        foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
        {
            if (method.IsAbstract || method.ContainsGenericParameters) continue;
            // Without an entry point of its own, a virtual method counts as prepared and isn't.
            method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
