/*
 * Exercises member dispatch through interfaces, class chains and structs. Each public method
 * builds its own objects, calls them through chosen static types and folds the answers into a
 * string or number, so a call that lands on the wrong member changes the result. Dog.Log and
 * Money.Closed are static and collect what Dispose did; Explicit and StructsBehindInterfaces reset
 * them before use, so the methods do not depend on the order they run in.
 */
namespace Programs;

public static class Interfaces
{
    interface IAnimal { string Say(); string Twice() => Say() + Say(); static string Kingdom => "animals"; string Name { get => "nameless"; } }
    /// <summary>
    /// Overrides Twice for types that implement IPet: a Dog seen as IAnimal answers "pet woof",
    /// while Cat, which lacks IPet, keeps the default and gives "meowmeow".
    /// </summary>
    interface IPet : IAnimal { string IAnimal.Twice() => "pet " + Say(); string Owner { get; set; } }
    class Dog : IPet, IDisposable
    {
        public static string Log = "";
        string IAnimal.Say() => "woof";
        public string Owner { get; set; } = "none";
        public void Dispose() => Log += "disposed";
    }
    /// <summary>
    /// Listing IAnimal again maps its members afresh. Without that, Name seen through IAnimal would
    /// stay "nameless" instead of "pup". Twice still comes from IPet and gives "pet wif".
    /// </summary>
    class Puppy : Dog, IAnimal { string IAnimal.Say() => "wif"; public string Name => "pup"; }
    class Cat : IAnimal { public string Say() => "meow"; }

    public static string DefaultMethods()
    {
        IAnimal dog = new Dog(), puppy = new Puppy(), cat = new Cat();
        return $"{dog.Twice()} {puppy.Twice()} {cat.Twice()} {dog.Name} {puppy.Name} {IAnimal.Kingdom}";
    }

    public static string Explicit()
    {
        Dog.Log = "";
        // Dispose runs when the using block ends, after the append, so the log reads
        // "woofanndisposed".
        using (var dog = new Dog { Owner = "ann" }) { IAnimal animal = dog; Dog.Log += animal.Say() + ((IPet)animal).Owner; }
        return Dog.Log;
    }

    interface ILeft { int F() => 1; }
    interface IRight { int F() => 2; }
    class Both : ILeft, IRight { int IRight.F() => 20; }
    public static int SameNameTwice() { var both = new Both(); return ((ILeft)both).F() + ((IRight)both).F(); }

    class A { public virtual string F() => "A"; }
    class B : A { public override string F() => "B" + base.F(); }
    class C : B { public sealed override string F() => "C" + base.F(); }
    /// <summary>
    /// "new virtual" opens a second slot beside the sealed F. An E called as A or C runs C's chain
    /// and gives "CBA"; called as D it gives "ED".
    /// </summary>
    class D : C { public new virtual string F() => "D"; }
    class E : D { public override string F() => "E" + base.F(); }
    public static string VirtualChains() { A a = new E(); C c = new E(); D d = new E(); return $"{a.F()} {c.F()} {d.F()}"; }

    abstract class Shape : IComparable<Shape>, IFormattable
    {
        public abstract double Area { get; }
        public int CompareTo(Shape? other) => Area.CompareTo(other!.Area);
        public string ToString(string? format, IFormatProvider? provider) => GetType().Name + Area.ToString(format, provider);
        public virtual Shape Grow() => this;
    }
    class Square(double side) : Shape { public override double Area => side * side; public override Square Grow() => new(side + 1); }
    class Disc(double radius) : Shape { public override double Area => 3 * radius * radius; }

    public static string HostInterfacesOfOwnClasses()
    {
        var shapes = new List<Shape> { new Square(2), new Disc(1), new Square(1) };
        shapes.Sort();
        // The F1 format reaches Shape.ToString through IFormattable. Sorted by areas 1, 3 and 4,
        // the list prints "Square1.0 Disc3.0 Square4.0".
        return string.Join(' ', shapes.Select(s => string.Format(System.Globalization.CultureInfo.InvariantCulture, "{0:F1}", s))) + $" {new Square(1).Grow().Area} {shapes.Max()!.Area}";
    }

    interface IStep { int Step(int v); }
    struct Money(int cents) : IStep, IEquatable<Money>, IComparable<Money>, IDisposable
    {
        int _cents = cents;
        public static int Closed;
        public int Step(int by) => _cents += by;
        public readonly bool Equals(Money other) => _cents == other._cents;
        public readonly int CompareTo(Money other) => _cents.CompareTo(other._cents);
        public override readonly int GetHashCode() => _cents % 7;
        public override readonly bool Equals(object? o) => o is Money m && Equals(m);
        public override readonly string ToString() => $"${_cents}";
        public readonly void Dispose() => Closed += _cents;
    }

    /// <summary>
    /// The call on a constrained T does not box, so both steps change this method's own copy: given
    /// 6 it returns 8, and the caller's value stays 6.
    /// </summary>
    static int Run<T>(T step) where T : IStep { step.Step(1); return step.Step(1); }

    public static string StructsBehindInterfaces()
    {
        Money.Closed = 0;
        var money = new Money(5);
        // Boxing copies the struct, so the steps below move boxed from 5 to 8 and money from 5 to
        // 6 independently.
        IStep boxed = money;
        boxed.Step(3);
        money.Step(1);
        using (new Money(7)) { }
        Money[] all = [new(3), new(1), new(2)];
        Array.Sort(all);
        var map = new Dictionary<Money, string> { [new(5)] = "five" };
        return $"{money} {boxed} {Run(money)} {money} {Money.Closed} {string.Join("", all)} {map[new(5)]} {all.Contains(new Money(2))} {Array.IndexOf(all, new Money(3))}";
    }

    interface IIndexed<T> { T this[int i] { get; set; } int Count { get; } }
    /// <summary>
    /// The remainder folds indexes onto the slots: with size 3, indexes 4, 1 and 7 share slot 1, so
    /// Indexers returns "xy3".
    /// </summary>
    class Ring<T>(int size) : IIndexed<T> { readonly T[] _items = new T[size]; public T this[int i] { get => _items[i % size]; set => _items[i % size] = value; } int IIndexed<T>.Count => size; }
    public static string Indexers() { IIndexed<string> ring = new Ring<string>(3); ring[4] = "x"; ring[1] += "y"; return ring[7] + ring.Count; }

    class Base { protected virtual int Cost => 1; public int Total() => Cost * 2; internal protected int Shared = 3; }
    class Derived : Base { protected override int Cost => base.Cost + Shared; }
    public static int ProtectedMembers() => new Derived().Total();

    public static string TypeTests()
    {
        object o = new Puppy();
        return $"{o is IPet} {o is IAnimal and IDisposable} {o is Cat} {(o as Dog)?.Owner} {o is IStep} {new object[] { new Money(1) }[0] is IStep} {(o as Cat) == null}";
    }
}
