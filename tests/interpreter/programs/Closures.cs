/*
 * Exercises closures, local functions and delegates, with the public methods of the outer class
 * returning a value that shows what was captured and what ran. Those methods take no arguments and
 * do not depend on each other's order, because the one shared static, _log, is reset before it is
 * used. The nested types only supply targets for the delegates.
 */
namespace Programs;

public static class Closures
{
    public static int CapturedLoopVariables()
    {
        var steps = new List<Func<int>>();
        // The lambdas keep their own copy between calls, so the first pass gives 0 + 10 + 20 = 30,
        // the second 10 + 20 + 30 = 60, and the result is 90.
        for (int i = 0; i < 3; i++) { int copy = i; steps.Add(() => copy++ * 10); }
        return steps.Sum(s => s()) + steps.Sum(s => s());
    }

    public static string Curried()
    {
        Func<int, Func<int, Func<int, int>>> add = a => b => c => a + b * c;
        return $"{add(1)(2)(3)} {add(4)(5)(6)}";
    }

    public static string LocalFunctions()
    {
        int depth = 0;
        int Factorial(int n) { depth++; return n <= 1 ? 1 : n * Factorial(n - 1); }
        static int Square(int x) => x * x;
        IEnumerable<int> Count(int to) { for (int i = 0; i < to; i++) yield return i + depth; }
        // Holes are evaluated left to right, so Factorial(5) has raised depth to 5 before depth is
        // printed and before the lazy Count reads it: "120 5 16 5,6,7".
        return $"{Factorial(5)} {depth} {Square(4)} {string.Join(',', Count(3))}";
    }

    struct Meter(int start)
    {
        int _value = start;
        public int Next() => ++_value;
    }

    public static string StructTargets()
    {
        var meter = new Meter(5);
        Func<int> next = meter.Next;       // takes a copy
        // The boxed copy moves on to 6 and 7 while meter itself goes from 5 to 6, giving "6 7 6".
        return $"{next()} {next()} {meter.Next()}";
    }

    class Account
    {
        int _balance = 10;
        public Action<int> Pay => amount => _balance -= amount;
        public int Balance => _balance;
        public virtual string Name() => "base";
    }

    class Savings : Account
    {
        public override string Name() => "savings";
        /// <summary>
        /// Inside the lambda base.Name() still bypasses the override, while Name() dispatches to
        /// it: "basesavings".
        /// </summary>
        public Func<string> BaseName() => () => base.Name() + Name();
        public Func<string> BaseGroup() => base.Name;
    }

    public static string CapturedThisAndBase()
    {
        var savings = new Savings();
        // Both halves target the same account, so pay(3) subtracts twice and leaves 10 - 6 = 4.
        Action<int> pay = savings.Pay + savings.Pay;
        pay(3);
        Func<string> virtualName = ((Account)savings).Name;
        return $"{savings.Balance} {savings.BaseName()()} {savings.BaseGroup()()} {virtualName()}";
    }

    delegate int Combine(int a, int b);
    delegate bool TryParse<T>(string text, out T value);
    delegate ref int Pick(int[] from);

    public static string OwnDelegates()
    {
        Combine combine = (a, b) => a + b;
        // A combined delegate returns the result of its last target, so combine(3, 4) is 12, not
        // 7.
        combine += (a, b) => a * b;
        TryParse<int> parse = int.TryParse;
        Pick last = from => ref from[^1];
        int[] row = [1, 2, 3];
        last(row) = 9;
        return $"{combine(3, 4)} {combine.GetInvocationList().Length} {parse("12", out int n)} {n} {row[2]}";
    }

    static int _log;
    static void Add() => _log += 1;
    static void AddTen() => _log += 10;

    public static string CombineAndRemove()
    {
        _log = 0;
        Action? all = Add;
        all += AddTen;
        all += Add;
        all();
        // Removal takes the last match, leaving Add then AddTen; the two runs add 12 and 11, so
        // _log ends at 23. Removing the final target yields null.
        all -= Add;
        all!();
        all -= AddTen;
        all -= Add;
        return $"{_log} {all == null} {new Action(Add) == Add} {(Action)Add == (Action)AddTen}";
    }

    public static string MethodGroupsOfHostTypes()
    {
        Func<string, string> trim = s => s.Trim();
        Func<string, bool> empty = string.IsNullOrEmpty;
        Func<string> upper = "text".ToUpperInvariant;
        return $"{trim(" a ")} {empty("")} {upper()} {string.Join(',', new[] { "3", "1" }.Select(int.Parse).Order())}";
    }

    static int Plus(this int a, int b) => a + b;
    /// <summary>
    /// The receiver "abcd" is bound into the delegate, so f("xy") is 4 * 2 = 8 and the total is 15.
    /// </summary>
    public static int ExtensionGroup() { Func<string, int> f = "abcd".Measure; return f("xy") + 3.Plus(4); }
    static int Measure(this string self, string other) => self.Length * other.Length;

    public static string DefaultsAndDiscards()
    {
        var greet = (string name = "you", params int[] more) => $"{name}{more.Length}";
        Func<int, int, int> first = (a, _) => a;
        return $"{greet()} {greet("me", 1, 2)} {first(7, 8)}";
    }

    public static string DynamicInvoke()
    {
        Delegate sum = (int a, int b) => a + b;
        return $"{sum.DynamicInvoke(2, 3)} {sum.GetType().Name}";
    }

    public static int DeepCapture()
    {
        int total = 0;
        for (int i = 0; i < 3; i++)
        {
            int a = i;
            Action outer = () =>
            {
                int b = a * 2;
                // Captures from three scopes; i is shared by the whole loop but read within its
                // own iteration, so the steps add 4 * i: 0 + 4 + 8 = 12.
                Action inner = () => total += a + b + i;
                inner();
            };
            outer();
        }
        return total;
    }
}
