/*
 * Holds the code that the tests run both natively and in the interpreter. Each public method of
 * Probes uses the client, the libraries or the language in some way and leaves texts through Note;
 * components and tasks that it starts go on doing so in later frames. Seen then collects the notes
 * and empties the list for the next run, so one probe must be read before another starts unless
 * their notes are meant to be joined. ScriptOnly keeps what is run in the interpreter alone. Most
 * components derive from Life and override what would destroy them too early.
 */
using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using Engine;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q7B3.UI;
using VTPublic;
using VTPublic.Cryptography.Web;
using VTPublic.XQ;
using VTPublic.XQ.Login;
using VTPublic.XQ.PushService;
using VTPublic.YhSdk;
using Kind = Google.Protobuf.Reflection.FieldDescriptorProto.Types.Type;

namespace TestModule;

/// <summary>Each does something with the client and notes what comes of it, also in the frames that follow.</summary>
public static class Probes
{
    /// <summary>
    /// Static and shared by all probes, also by the components and the connection they create.
    /// </summary>
    static readonly List<string> _seen = [];

    /// <summary>
    /// The invariant culture keeps numbers alike on every machine. A null argument is noted as an
    /// empty text; "null" appears only if an object's own ToString returns null.
    /// </summary>
    internal static void Note(object? what) => _seen.Add(Convert.ToString(what, CultureInfo.InvariantCulture) ?? "null");

    /// <summary>For what can only be told once the frames have run.</summary>
    static Action? _atEnd;

    public static string Seen()
    {
        // Runs before the join, since it adds a note of its own, and is then forgotten so that it
        // can't run for the next probe.
        _atEnd?.Invoke();
        _atEnd = null;
        string all = string.Join("; ", _seen);
        _seen.Clear();
        return all;
    }

    public static void Vectors()
    {
        Vector2 a = new(1, 2), b = Vector2.one * 3;
        Vector3 c = a, d = new(4, 5, 6);
        Vector4 e = d, f = new(1, 2, 3, 4);
        // Writes a single field of a local vector: b goes from (3, 3) to (5, 3), and the next note
        // is (10.5, 7).
        b.x += a.y;
        Note(a + b * 2 - a / 2);
        Note(Vector2.Dot(a, b) + a.magnitude + b.normalized.x + Vector2.SignedAngle(a, b));
        Note(Vector3.Cross(c, d) + Vector3.up * Vector3.Distance(c, d));
        Note(Vector3.RotateTowards(c, d, 0.1f, 1) == c);
        Note((e + f).sqrMagnitude);
        Vector2[] row = [a, b];
        // The array holds copies, so row[1] becomes (4, 1) while b keeps its value. Halfway
        // between (1, 2) and (4, 1) lies (2.5, 1.5).
        row[1] -= row[0];
        Note(Vector2.Lerp(row[0], row[1], 0.5f));
        Note((Vector3)a == new Vector3(1, 2));
    }

    public static void Turns()
    {
        Quaternion turn = Quaternion.Euler(0, 0, 90) * Quaternion.AngleAxis(30, Vector3.up);
        Note(turn * Vector3.right);
        Note(turn.eulerAngles);
        Note(Quaternion.Slerp(Quaternion.identity, turn, 0.5f).normalized == turn);
        Color half = Color.Lerp(Color.red, new Color(0, 0, 1), 0.5f) * 0.5f;
        Vector4 numbers = half;
        Note(half);
        Note(numbers.w + Color.HSVToRGB(0.5f, 1, 1, false).g);
        Rect room = new(1, 2, 3, 4), inner = Rect.MinMaxRect(0, 0, 2, 3);
        // Reads the fields one by one, which gives "1 2 3 4", and then the height 3 that comes
        // from the bounds 0 and 3.
        Note($"{room.x} {room.y} {room.width} {room.height} {inner.height}");
        // The middle of a rectangle of 2 by 4 at the origin is (1, 2).
        Note(Rect.NormalizedToPoint(new Rect(Vector2.zero, new Vector2(2, 4)), new Vector2(0.5f, 0.5f)));
        Note(new Rect(room) == room);
    }

    /// <summary>All ten hooks, in their order.</summary>
    class Life : Component
    {
        /// <summary>
        /// Set by the initializer, so "created made" proves that the constructor has run before the
        /// first hook.
        /// </summary>
        readonly string _made = "made";
        protected override void OnCreated() => Note("created " + _made);
        protected override void OnEnabled() => Note("enabled");
        protected override void OnStarted() => Note("started on " + Owner.Name);
        protected override void OnFrame() => Note("frame");
        protected override void OnFixedStep() => Note("fixed");
        /// <summary>
        /// Ends its own object after the first frame, so the closing hooks can be seen too. Derived
        /// classes that have to live longer must override this.
        /// </summary>
        protected override void OnAfterFrame() { Note("after"); EngineObject.Destroy(Owner); }
        protected override void OnDisabled() => Note("disabled");
        protected override void OnFocus(bool focused) => Note("focus " + focused);
        protected override void OnPause(bool paused) => Note("pause " + paused);
        protected override void OnQuit() => Note("quit");
    }

    /// <summary>
    /// Adds nothing. It exists to be a second class with the same hooks, for lookups that must tell
    /// the two apart.
    /// </summary>
    class LateLife : Life;

    public static void Components()
    {
        var owner = new SceneObject("Pitch");
        Life first = owner.AddComponent<Life>();
        Life second = owner.AddComponent<Life>();
        // Two components of the same class on one object stay distinct, and the lookup gives the
        // first.
        Note(first == owner.GetComponent<Life>() && first != second);
        Note(first.Owner == owner && first.Transform == owner.Transform);
        Note(owner.GetComponent<LateLife>() == null);
        Note(owner.AddComponent<Label>() == owner.GetComponent<Label>());
    }

    public static void ComponentOnSleepingObject()
    {
        // The object sleeps while the component is added. The note "added" divides the hooks that
        // run at once from those that wait for the waking.
        var owner = new SceneObject("Sleeper") { Active = false };
        owner.AddComponent<Life>();
        Note("added");
        owner.Active = true;
    }

    class Shy : Life
    {
        /// <summary>
        /// Replaces the note of Life, so "created" is missing here, and switches off before the
        /// other hooks have had their turn.
        /// </summary>
        protected override void OnCreated() => Enabled = false;
    }

    public static void SwitchedOffAtOnce()
    {
        var owner = new SceneObject("Shy");
        Note(owner.AddComponent<Shy>().Enabled);
        // Destroyed here, as the hook that does it in Life belongs to a frame that a disabled
        // component can't be counted on to get.
        EngineObject.Destroy(owner);
    }

    class Clumsy : Life
    {
        protected override void OnCreated() => throw new InvalidOperationException("in the first hook");
        protected override void OnEnabled() => throw new InvalidOperationException("in the second");
        protected override void OnFrame() { }
        /// <summary>
        /// Left empty so that the object isn't destroyed after its first frame, while the wait in
        /// OnStarted may still be pending.
        /// </summary>
        protected override void OnAfterFrame() { }
        protected override void OnFixedStep() { }
        protected override void OnQuit() { }

        /// <summary>
        /// Nobody can await an async void method, so the exception after the wait has no caller to
        /// go to and must be reported by the client.
        /// </summary>
        protected override async void OnStarted()
        {
            int thread = Environment.CurrentManagedThreadId;
            await System.Threading.Tasks.Task.Yield();
            // Notes whether the code after the wait runs on the thread that began it.
            Note(thread == Environment.CurrentManagedThreadId);
            throw new InvalidOperationException("after a wait");
        }
    }

    /// <summary>
    /// The name is noted only if AddComponent returns normally although the first hooks throw.
    /// </summary>
    public static void Failures() => Note(new SceneObject("Clumsy").AddComponent<Clumsy>().Owner.Name);

    class Ball : Life
    {
        public int Speed;
        public Ball? Next;
        public List<Ball> All = [];
        /// <summary>
        /// Private and without a caller in the code: App.Send in Searches reaches it by its name.
        /// </summary>
        void Hear(string text) => Note($"{Name} hears {text}");
        /// <summary>
        /// The speed tells whether a copy has its field values before its first hook runs: a new
        /// ball has 0, a copied one should show 7.
        /// </summary>
        protected override void OnCreated() => Note($"ball {Speed}");
        public override string ToString() => $"{Name} at {Speed}";
    }

    public static void Searches()
    {
        var top = new SceneObject("Top");
        var below = new SceneObject("Below", top.Transform);
        Ball upper = top.AddComponent<Ball>(), lower = below.AddComponent<Ball>();
        // Leaf has no ball itself, so the search climbs to Below and stops there, before Top.
        Note(new SceneObject("Leaf", below.Transform).FindAbove<Ball>() == lower);
        // Asks for the base class and expects the derived component.
        Note(top.FindBelow<Life>() == upper);
        Note(string.Join(",", top.FindAllBelow<Ball>()));
        Note(top.GetComponents<Ball>().Count);
        // The list is asked for by the engine's own base class and must contain the script
        // component as its real class.
        Note(top.GetComponents<Component>().OfType<Ball>().Single() == upper);
        Note(top.GetComponent(typeof(Ball)) == upper);
        Note($"{below.AddComponent<LateLife>()}".Contains(nameof(LateLife)));

        var link = below.AddComponent<UILink>();
        link.links = [new LinkCom { name = "Ball", com = lower }];
        // Found by index and by name; asking for the same entry as a Label gives null, not a
        // failed cast.
        Note(link.Get<Ball>(0) == lower && link.Get<Ball>("Ball") == lower && link.Get<Label>("Ball") == null);
        App.Send("Top", "Hear", "a message");
    }

    /// <summary>
    /// Hands its own type parameter on, so that the copy is also tried where the class isn't
    /// written at the call.
    /// </summary>
    static T Spawn<T>(T original) where T : EngineObject => EngineObject.Copy(original);

    public static void Copies()
    {
        var top = new SceneObject("Top");
        Ball ball = top.AddComponent<Ball>();
        ball.Speed = 7;
        ball.Next = new SceneObject("Next", top.Transform).AddComponent<Ball>();
        // The list refers to the ball itself and to the one on the child object, both within the
        // tree that is going to be copied.
        ball.All = [ball, ball.Next];
        // Copies the component directly, through a generic method and along with its whole object.
        // In each case the references must have moved to the copies: Next to the ball on the
        // copied child, and All[0] to the twin itself.
        foreach (Ball twin in new[] { EngineObject.Copy(ball), Spawn(ball), Spawn(top).GetComponent<Ball>()! })
            Note($"{twin} {twin == ball} {twin.Next == twin.Transform[0].Owner.GetComponent<Ball>()} {twin.All[0] == twin}");
    }

    /// <summary>
    /// Has no constructor without parameters, so AddComponent can't create it and must say so by
    /// name.
    /// </summary>
    class Sized(int size) : Life
    {
        public int Size => size;
    }

    class Broken : Life
    {
        /// <summary>
        /// Its exception must reach the caller of AddComponent as it is, since the catch below
        /// names its type.
        /// </summary>
        public Broken() => throw new InvalidOperationException("in the constructor");
    }

    /// <summary>Code of the client that gets a class of the module for its type parameter.</summary>
    public static void TypeArguments()
    {
        // Asleep, so that no hook of Life destroys the object while it is in use.
        var owner = new SceneObject("Sleeper") { Active = false };
        Ball ball = owner.GetOrAdd<Ball>();
        // The second request must return the same ball, and the empty list shows that its field
        // initializers ran.
        Note(ball == owner.GetOrAdd<Ball>() && ball.Living() == ball && ball.All.Count == 0);
        Note(owner.AddComponent(typeof(LateLife)) == owner.GetComponent<LateLife>());
        Note(ComponentFactory.AddComponent<LateLife>() == ComponentFactory.YunheGameObject.GetComponent<LateLife>());
        try { owner.AddComponent<Sized>(); }
        catch (MissingMethodException error) { Note(error.Message.Contains(nameof(Sized))); }
        try { owner.AddComponent<Broken>(); }
        catch (InvalidOperationException error) { Note(error.Message); }
        Note(Scene.Dump(owner).Contains(owner.Name));

        owner.RemoveComponentIfExists<Ball>();
        // Waits for the end because a removal may take effect only after the frame. The "==" goes
        // through the engine's comparison, while "is null" looks at the bare reference, which is
        // why Living is called before it.
        _atEnd = () => Note($"{ball == null} {ball.Living() is null} {owner.GetComponents<Life>().Count}");
    }

    /// <summary>Is told of the pointer as any component of the client is.</summary>
    class Card : Life, IPointerClick, IDrag
    {
        public void OnPointerClick(PointerEvent? e) => Note($"{Name} clicked");
        public void OnDrag(PointerEvent? e) => Note($"{Name} dragged by {e!.Delta}");
        protected override void OnFrame() { }
        /// <summary>
        /// Empty, as the one of Life would destroy the plate before the pointer gets there.
        /// </summary>
        protected override void OnAfterFrame() { }
        protected override void OnFixedStep() { }
    }

    public static void Pointers()
    {
        var top = new SceneObject("Top");
        Transform canvas = new SceneObject("Canvas", top.Transform).AddComponent<Canvas>().Transform;
        top.AddComponent<EventSystem>();
        // Both plates share one place on the canvas, and the later one is named upper. They differ
        // in the component that handles clicks, so the notes show which of them heard the pointer.
        foreach (string name in new[] { "lower", "upper" })
        {
            var plate = new SceneObject(name, canvas);
            plate.AddComponent<Image>();
            plate.AddComponent<Card>();
            plate.AddComponent(name == "upper" ? typeof(OnClickRay) : typeof(OnClickRayBack));
        }
        // Added last, to play the user once the objects under the pointer exist.
        top.AddComponent<Hand>();
    }

    class Hand : Life
    {
        static Vector2 Centre => Scene.Find("Top/Canvas/upper")!.Transform.Position;      // on an overlay canvas in pixels
        int _step;

        protected override void OnFrame()
        {
            // One action for each frame: move to the centre, press, release, which is a click;
            // then press, move by 20 pixels, release, which is a drag. Step 6 does nothing and
            // step 7 removes everything, since all objects are below Top.
            switch (_step++)
            {
                case 0: App.Push(RawInput.Mouse(Centre)); break;
                case 1 or 3: App.Push(RawInput.Button(PointerButton.Left, true)); break;
                case 2 or 5: App.Push(RawInput.Button(PointerButton.Left, false)); break;
                case 4: App.Push(RawInput.Mouse(Centre + new Vector2(20, 0))); break;
                case 7: EngineObject.Destroy(Owner); break;
            }
        }

        protected override void OnAfterFrame() { }
        protected override void OnFixedStep() { }
    }

    class Countdown : IEnumerator
    {
        int _left = 3;
        public object? Current => null;
        /// <summary>
        /// Notes 3, 2 and 1 and returns false with the last, so the task runs for exactly three
        /// moves.
        /// </summary>
        public bool MoveNext() { Note(_left); return --_left > 0; }
        public void Reset() { }
    }

    /// <summary>
    /// The enumerator is written by hand, not made from a yield method, so the client can rely on
    /// nothing beyond IEnumerator.
    /// </summary>
    public static void HandWrittenTask() => new SceneObject("Runner").AddComponent<Runner>().StartTask(new Countdown());

    /// <summary>In the form that the generator of protocol buffers gives.</summary>
    sealed class Score : IMessage<Score>, IBufferMessage
    {
        /// <summary>
        /// Must stand before Descriptor: static initializers run in the order of the text, and the
        /// descriptor is given this parser.
        /// </summary>
        public static MessageParser<Score> Parser { get; } = new(() => new Score());
        /// <summary>
        /// Builds the description of the message in memory. The property names are listed in the
        /// order of the fields, which is how the accessors find Points and Before.
        /// </summary>
        public static MessageDescriptor Descriptor { get; } = FileDescriptor.FromGeneratedCode(
            new FileDescriptorProto { Name = "score.proto", Syntax = "proto3", MessageType = { new DescriptorProto { Name = "Score", Field = { Field("points", 1, Kind.Int32), Field("before", 2, Kind.Message) } } } }.ToByteArray(),
            [], new GeneratedClrTypeInfo(null, null, [new GeneratedClrTypeInfo(typeof(Score), Parser, [nameof(Points), nameof(Before)], null, null, null, null)])).MessageTypes[0];

        static FieldDescriptorProto Field(string name, int number, Kind kind)
        {
            var field = new FieldDescriptorProto { Name = name, Number = number, Type = kind, Label = FieldDescriptorProto.Types.Label.Optional };
            // A field that holds a message has to name its type; the leading dot makes the name
            // absolute.
            if (kind == Kind.Message) field.TypeName = ".Score";
            return field;
        }

        public int Points { get; set; }
        public Score? Before { get; set; }

        MessageDescriptor IMessage.Descriptor => Descriptor;
        public override string ToString() => JsonFormatter.ToDiagnosticString(this);
        public Score Clone() => new() { Points = Points, Before = Before };
        public bool Equals(Score? other) => other?.Points == Points;
        public void MergeFrom(Score other) => Points = other.Points;
        public void MergeFrom(CodedInputStream input) => input.ReadRawMessage(this);
        public void WriteTo(CodedOutputStream output) => output.WriteRawMessage(this);
        /// <summary>
        /// Must agree byte for byte with InternalWriteTo, as the output array gets this size. The
        /// inner score of 300 takes 1 + 2 = 3 bytes, and the outer one with 21 takes 1 + 1 + 1 + (1
        /// + 3) = 7. Points counts even when it is 0, since it is always written.
        /// </summary>
        public int CalculateSize() => 1 + CodedOutputStream.ComputeInt32Size(Points) + (Before == null ? 0 : 1 + CodedOutputStream.ComputeMessageSize(Before));

        void IBufferMessage.InternalWriteTo(ref WriteContext output)
        {
            // A tag is the field number times eight plus the wire type: 8 is field 1 as a plain
            // number, and 18 below is field 2 with a length in front.
            output.WriteRawTag(8);
            output.WriteInt32(Points);
            if (Before == null) return;

            output.WriteRawTag(18);
            output.WriteMessage(Before);
        }

        void IBufferMessage.InternalMergeFrom(ref ParseContext input)
        {
            // A tag of 0 marks the end of the message. Whatever isn't 8 is read as Before, so a
            // further field would need a case of its own.
            for (uint tag; (tag = input.ReadTag()) != 0;)
            {
                if (tag == 8) Points = input.ReadInt32();
                else input.ReadMessage(Before = new Score());
            }
        }
    }

    public static void Messages()
    {
        byte[] bytes = new Score { Points = 21, Before = new Score { Points = 300 } }.ToByteArray();
        Note(Convert.ToHexString(bytes));
        Note(Score.Parser.ParseFrom(bytes).Before!.Points);
        var merged = new Score();
        // Fills an existing message from the bytes, where the line with the parser made a new one.
        merged.MergeFrom(bytes);
        Note(merged);
        // Out to JSON and back, which depends on the descriptor and its accessors instead of the
        // binary methods. It should give 300 again.
        Note(JsonParser.Default.Parse<Score>(JsonFormatter.Default.Format(merged)).Before!.Points);

        IFieldAccessor points = Score.Descriptor.FindFieldByName("points").Accessor;
        // Reads and writes the property through the descriptor, with boxed values: 21 becomes 22,
        // which must then survive the packing into Any.
        points.SetValue(merged, (int)points.GetValue(merged) + 1);
        Note(Any.Pack(merged).Unpack<Score>().Points);
    }

    class Runner : Life
    {
        /// <summary>
        /// Replaces the note of Life and starts the task before the component has had a frame.
        /// </summary>
        protected override void OnCreated() => StartTask(Steps());

        IEnumerator Steps()
        {
            try
            {
                Note("step 1");
                yield return null;
                Note("step 2");
                yield return Inner();
                Note("step 3");
                // Far longer than a test runs, so "ended" can come only from the finally block
                // when the task is dropped with its owner.
                yield return new WaitSeconds(100);
            }
            finally
            {
                Note("ended");
            }
        }

        /// <summary>
        /// A nested task: "step 3" must wait until "inner" has been noted.
        /// </summary>
        static IEnumerator<object?> Inner()
        {
            yield return null;
            Note("inner");
        }

        protected override void OnAfterFrame() { }
        /// <summary>
        /// Tied to the frame number, so the place where the task breaks off depends on the frame it
        /// started in. The tests align that frame before they run.
        /// </summary>
        protected override void OnFrame() { if (Clock.Frame % 4 == 0) EngineObject.Destroy(Owner); }
        protected override void OnFixedStep() { }
    }

    public static void Tasks() => new SceneObject("Runner").AddComponent<Runner>();

    public static void Timers()
    {
        int fired = 0;
        void Fire() => fired++;
        var timer = new PubTimer(1, true);
        timer.Tick += Fire;
        timer.Start();
        timer.Update(1.5f);
        timer.Update(1.5f);
        // Naming the method makes a new delegate. It has to equal the one that was added, or the
        // removal has no effect and the third update counts as well.
        timer.Tick -= Fire;
        timer.Update(1.5f);
        // Two updates of 1.5 pass the interval of 1 while Fire is attached, so 2 is expected.
        Note(fired);
    }

    /// <summary>
    /// The JSON probes use these field names as keys, so renaming one changes what is read and
    /// written.
    /// </summary>
    class Deal
    {
        public string name = "";
        public int points;
        public List<Deal> won = [];
    }

    public static void Sorting()
    {
        List<Deal> cards = [new() { name = "b", points = 2 }, new() { name = "a", points = 3 }, new() { name = "c", points = 1 }];
        // By points the order is c, b, a. The comparer below turns it into a, b, c, so the card
        // with one point is then found at index 2.
        cards.Sort((x, y) => x.points - y.points);
        foreach (Deal card in cards) Note(card.name);
        cards.Sort(new ByName());
        foreach (Deal card in cards) Note(card.name);
        Note(cards.FindIndex(card => card.points == 1));
    }

    class ByName : IComparer<Deal>
    {
        public int Compare(Deal? x, Deal? y) => string.CompareOrdinal(x!.name, y!.name);
    }

    public static void Json()
    {
        Deal card = JToken.Parse("""{"name":"晨风","points":7,"won":[{"points":2}]}""").ToObject<Deal>()!;
        // The numbers are joined to the text, not added: 晨风 followed by 7 and 2.
        Note(card.name + card.points + card.won[0].points);
        Note(JsonConvert.SerializeObject(card));
        Note(JsonConvert.DeserializeObject<List<Deal>>("""[{"name":"x"}]""")![0].name);
    }

    /// <summary>
    /// A class of the module on top of one from the client, used below as its own type and as a
    /// collection of sections.
    /// </summary>
    class Notes : IniFile
    {
        public string Title => this["Head"]["Title"].GetString();
    }

    class Link : Q7B3.UI.RichTextItem
    {
        public int Number;
        /// <summary>
        /// MemberwiseClone has to keep the script class, or the cast fails.
        /// </summary>
        public Link Copy() => (Link)MemberwiseClone();
        public override bool IsQuad() => Number > 1;
        public override void InitView() { }
        public override void Destroy() { }
    }

    public static void Documents()
    {
        var notes = new Notes();
        notes.LoadFromText("[Head]\nTitle=早");
        Note(notes.Title);
        Note($"{notes.Any()} {new Dictionary<string, IniSection>(notes)["Head"].Count}");

        var link = new Link { Number = 1 };
        Link copy = link.Copy();
        copy.Number++;
        // Gives "1False 2True": the copy has its own number, and the override of IsQuad is asked
        // on each.
        Note($"{link.Number}{link.IsQuad()} {copy.Number}{copy.IsQuad()}");
    }

    class TitledNotes : Notes
    {
        public override bool Equals(object? other) => base.Equals(other) || other is TitledNotes notes && notes.Title == Title;
        /// <summary>
        /// Equal titles have equal lengths, so objects that are equal also have equal hash codes,
        /// as the set below requires.
        /// </summary>
        public override int GetHashCode() => Title.Length;
    }

    public static void Equality()
    {
        var plain = new Notes();
        // The loop gives the titles 0, 1, 0 to the first three, so the third equals the first and
        // is found at index 0. The plain object is in the list twice, to compare equality by title
        // with that of the base class.
        List<IniFile> files = [new TitledNotes(), new TitledNotes(), new TitledNotes(), plain, new Notes(), plain];
        for (int i = 0; i < files.Count; i++) files[i].LoadFromText("[Head]\nTitle=" + i % 2);
        foreach (IniFile file in files) Note(files.IndexOf(file));
        Note(new HashSet<IniFile>(files).Count);
    }

    public static void Secrets()
    {
        var request = new Dictionary<string, string> { ["gate"] = "12", ["account"] = "ABC" };
        Sign.UrlSignature("/login", request);
        // The signature is read from the dictionary, where the call has put it.
        Note(request["sign"]);
        // The fixed seed makes the number repeatable, so the two runs can be compared.
        Note(new PseudoRandom(12345).Randint(0, int.MaxValue));

        // The key is new in each run and so is the signature. For that reason only the result of
        // the check is noted, never the signature itself.
        using var key = RSA.Create(1024);
        byte[] signature = Convert.FromBase64String(RSAMethods.RSASignByPEMKey("订单 1", key.ExportRSAPrivateKeyPem()));
        Note(key.VerifyData("订单 1"u8.ToArray(), signature, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    public static void OwnConnection()
    {
        // The client gets a script object for its own interface, and what follows must arrive at
        // NotedConnection.
        NetClientMgr.Instance.SetNetInstance(new NotedConnection());
        NetXQPushToken.Instance.SendToken("球", "zh");
        // 65616 is more than the ushort of SetProxy can hold; an unchecked cast leaves 80.
        NetLogin.Instance.Connect("127.0.0.1", 7, "proxy", 65536 + 80);
    }

    /// <summary>
    /// A struct of the module, so that callbacks must also carry values the client has no type for.
    /// </summary>
    struct Shot { public int Height; }

    /// <summary>Callbacks of ordinary code, whose signatures nobody thought of when the client was made.</summary>
    public static void Callbacks()
    {
        string[] texts = ["serve", "drop", "smash", "lob"];
        // The lengths are 5, 4, 5 and 3, and the lines below work with them.
        Dictionary<string, int> points = texts.ToDictionary(text => text, text => text.Length);
        Note(string.Join(",", texts.Select(text => text.Length)));
        // Shortest first, and for equal lengths the later key first: lob, drop, smash, serve.
        Note(string.Join(",", points.OrderBy(pair => pair.Value).ThenByDescending(pair => pair.Key).Select(pair => pair.Key)));
        // Only s begins two of the words, so a single pair is left, "(s, 2)".
        Note(string.Join(",", texts.GroupBy(text => text[0], (letter, all) => (letter, all.Count())).Where(group => group.Item2 > 1)));
        // The lengths add up to 17. The largest product is that of s, 115 times 5 = 575, so the
        // note is 592.
        Note(texts.Aggregate(0L, (sum, text) => sum + text.Length) + texts.Zip(points.Values, (text, count) => text[0] * count).Max());
        Note(new List<Shot> { new() { Height = 2 }, new() { Height = 1 } }.ConvertAll(shot => (shot.Height, shot)).Min(pair => pair.Height));
        // Index 2, plus the two words longer than four letters that are removed, makes 4.
        Note(Array.FindIndex(texts, text => text == "smash") + new List<string>(texts).RemoveAll(text => text.Length > 4));
        Note(string.Create(3, 'x', (letters, letter) => letters.Fill(letter)));
        Note(System.Text.RegularExpressions.Regex.Replace("1:2", "[0-9]", match => match.Value + "0"));
        Note(new Lazy<string>(() => "made late").Value + new ThreadLocal<byte>(() => 7).Value);
        Note(System.Threading.Tasks.Task.Run(async () => { await System.Threading.Tasks.Task.Yield(); return 21.5; }).Result);

        int squares = 0;
        // The callbacks run on several threads at once, so the sum needs the atomic addition. It
        // may be read only after Join, and the squares of 0 to 9 make 285.
        var thread = new System.Threading.Thread(() => Parallel.For(0, 10, number => Interlocked.Add(ref squares, number * number)));
        thread.Start();
        thread.Join();
        Note(squares);
    }

    public static void Awaiting() => Note(Sum(3).Result);

    /// <summary>
    /// Adds 3, 2, 1 and 0 to 6. Nothing in it really waits, so the task is complete when it returns
    /// and reading its Result doesn't block.
    /// </summary>
    static async System.Threading.Tasks.Task<int> Sum(int count) => count == 0 ? 0 : count + await Sum(count - 1);
}

/// <summary>Where the interpreter's ways differ from those of the runtime.</summary>
public static class ScriptOnly
{
    /// <summary>
    /// Silent in every hook but OnFrame, so each frame gives exactly one fault and nothing else.
    /// </summary>
    class Plain : Component
    {
        protected override void OnCreated() { }
        protected override void OnEnabled() { }
        protected override void OnStarted() { }
        protected override void OnFrame() => throw new InvalidOperationException("each frame");
        protected override void OnFixedStep() { }
        protected override void OnAfterFrame() { }
        protected override void OnDisabled() { }
        protected override void OnFocus(bool focused) { }
        protected override void OnPause(bool paused) { }
        protected override void OnQuit() { }
    }

    /// <summary>
    /// Lets the lookup below ask for the base class while only the derived one is on the object.
    /// </summary>
    class Special : Plain;

    /// <summary>Only the very class counts.</summary>
    public static bool FindsBaseClass()
    {
        var owner = new SceneObject("Special");
        owner.AddComponent<Special>();
        EngineObject.Destroy(owner);
        return owner.GetComponent<Plain>() != null;
    }

    public static void AddFailing() => new SceneObject("Failing").AddComponent<Plain>();

    public static void Log()
    {
        EngineLog.Log(null);
        EngineLog.LogError("plain");
        // The second argument has braces of its own, to show that arguments are inserted and not
        // read as part of the format.
        EngineLog.LogErrorFormat("{0} of {1}", 1, "2 {braces}");
    }

    /// <summary>
    /// Asked from inside a script method, so the stack should name this method.
    /// </summary>
    public static string? Stack() => ScriptHost.ScriptHostManager.GetStack();

    /// <summary>
    /// Has no end condition. The addition after the call means that no level can be finished before
    /// the one below it.
    /// </summary>
    static int Deep(int number) => Deep(number + 1) + 1;
    public static int Endless() => Deep(0);

    /// <summary>
    /// Serializing the object reads Text, which serializes the object again, so the recursion runs
    /// through the JSON library and not through script code alone.
    /// </summary>
    class Save { public string Text => JsonConvert.SerializeObject(this); }
    public static string EndlessText() => new Save().Text;
}
