// calculator.cpp
//
// Reads a line of the calculator, makes a program of it for a small stack machine, and runs that.
//
// Statements of one line follow each other without a mark between them: "x=2 x**2" sets x and gives 4. What a mistake
// says depends on how its statement began, as the user reads it:
//
//     2 + * 3         syntax error
//     y + 1           syntax error, then "y is undefined" when it has no value yet
//     sin(1, )        syntax error, then "Illegal argument in sin"
//     show )          syntax error, then how show is used

#include "environment/calculator/calculator.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/calculator/symbols.h"
#include "environment/linemode/tokens.h"
#include "environment/outcome.h"

#include <cmath>
#include <deque>
#include <functional>
#include <vector>

namespace {

// Also serves for messages that begin with the name: tell("y", "is undefined") gives "y is
// undefined".
void tell(std::string_view message, std::string_view name = {}) {
  GlOutput(GlScriptLine::channel(),
           name.empty() ? std::string(message) + "\n" : std::string(message) + " " + std::string(name) + "\n");
}

// A mistake in the line, or a value that cannot be computed: told already.
struct Stop {};

// --- words ---------------------------------------------------------------------------------------------------------

struct Word {
  enum Kind { end, newline, number, text, name, power, sign } kind = end;
  double value = 0;             // of a number
  std::string content;          // of a text
  // Points to the shared symbol instead of copying its kind. In "x=2 x" the second x is already
  // read, still undefined, when the assignment ends; because of the pointer, isA then sees the
  // variable it has become.
  CalcSymbol* symbol = nullptr; // of a name
  char character = 0;           // any other character

  bool is(char c) const { return kind == sign && character == c; }
  bool isA(CalcSymbol::Kind wanted) const { return kind == name && symbol->kind == wanted; }
};

// Splits the line into words on demand and keeps those looked at but not yet taken. The line is
// only viewed, so it must outlive the reader.
class Reader {
public:
  explicit Reader(std::string_view line) : text(line) {}

  // The reference holds until this word is taken. Looking further ahead does not disturb it, since
  // a deque leaves its elements in place when one is added at the end.
  const Word& next() { return ahead(0); }
  const Word& second() { return ahead(1); }
  // Returns a copy, because pop_front destroys the word in the queue.
  Word take() {
    Word word = next();
    waiting.pop_front();
    return word;
  }

private:
  // Answers a null character beyond the end, so that callers may look ahead without testing the
  // length, even with npos.
  char at(size_t position) const { return position < text.size() ? text[position] : '\0'; }

  const Word& ahead(size_t position) {
    while (waiting.size() <= position) waiting.push_back(read());
    return waiting[position];
  }

  Word read() {
    Word word;
    while (at(0) == ' ' || at(0) == '\t') text.remove_prefix(1);
    // The end is not used up: reading again gives another end word.
    if (text.empty()) return word;
    const char c = text.front();
    size_t length = 1;
    // A point counts as a number only before a digit; alone it becomes a sign, which no statement
    // accepts. A leading minus is a word of its own, left to operand().
    if (isDigit(c) || (c == '.' && isDigit(at(1)))) {
      length = numberLength();
      word.kind = Word::number;
      word.value = StrReadDouble(text.substr(0, length)).value_or(HUGE_VAL); // 1e400
    } else if (isLetter(c) || c == '?') {
      while (c != '?' && (isLetter(at(length)) || isDigit(at(length)) || at(length) == '_')) ++length;
      // The question mark is a complete word, so "?x" reads as "show x".
      const std::string name(c == '?' ? "show" : text.substr(0, length));
      word.kind = Word::name;
      word.symbol = GlTtySymFind(name);
      // An unknown name is entered as undefined at once, so that every name word has a symbol and
      // an assignment has something to fill.
      if (!word.symbol) word.symbol = GlTtySymInstall({.kind = CalcSymbol::undefined, .name = name});
      if (!word.symbol) throw Stop{};
    } else if (text.starts_with("**")) {
      length = 2;
      word.kind = Word::power;
    } else if (const size_t quote = text.find_first_of("\"\n", 1); c == '"' && at(quote) == '"') {
      // Reached only with a closing quote on the same line. Without one the opening quote falls
      // through to a sign and ends as a syntax error.
      length = quote + 1;
      word.kind = Word::text;
      word.content = text.substr(1, quote - 1);
    } else {
      word.kind = c == '\n' ? Word::newline : Word::sign;
      word.character = c;
    }
    text.remove_prefix(length);
    return word;
  }

  // 12, 12., .5, 1e3, 1d-3; of "3e" only the 3
  size_t numberLength() const {
    size_t length = 0;
    const auto digits = [&] {
      while (isDigit(at(length))) ++length;
    };
    digits();
    if (at(length) == '.') ++length, digits();
    // The exponent letter belongs to the number only when a digit follows, perhaps after a sign.
    // So "2e+5" is one number, while "2ex" is 2 and then the name ex.
    if (const char c = at(length); c != '\0' && std::string_view("eEdD").find(c) != std::string_view::npos) {
      const size_t sign = at(length + 1) == '+' || at(length + 1) == '-' ? 1 : 0;
      if (isDigit(at(length + 1 + sign))) length += 1 + sign, digits();
    }
    return length;
  }

  std::string_view text;
  std::deque<Word> waiting;
};

// --- the machine ---------------------------------------------------------------------------------------------------

struct Step {
  // A step owns its text, because the reader is gone when the program runs. Symbols are pointed
  // to, so that a variable is read and set at run time.
  enum Kind { number, variable, assign, add, subtract, multiply, divide, power, negate, call, print, give, giveText };
  Kind kind;
  double value = 0;
  CalcSymbol* symbol = nullptr;
  size_t arguments = 0;
  std::string text = {};
};

// Collects the steps of the whole line, then runs them in order on a stack of numbers. An
// expression leaves exactly one value there, and later steps rely on that: pop() does not test for
// an empty stack.
class Machine {
public:
  // Room for 1000 cells: a step, and one for each thing that belongs to it.
  void add(Step step, size_t operands = 0) {
    constexpr size_t room = 1000;
    // "x=2" takes 5 cells, 2 for the number and 3 for the assignment, besides the one for the end.
    if (cells + 1 + operands > room) {
      tell("Program too big");
      throw Stop{};
    }
    cells += 1 + operands;
    steps.push_back(std::move(step));
  }

  void run() {
    for (const Step& step : steps) run(step);
  }

private:
  double pop() {
    const double value = stack.back();
    stack.pop_back();
    return value;
  }

  void check(CalcError error, std::string_view name) {
    if (error == CalcError::none) return;
    tell(error == CalcError::noResult ? "Cannot calculate function:" : "Illegal argument value:", name);
    throw Stop{};
  }

  template <class Operation>
  void combine(Operation operation) {
    // The right operand was pushed last and comes off first: for 7-2, y is 2 and x is 7.
    const double y = pop(), x = pop();
    stack.push_back(operation(x, y));
  }

  void call(const Step& step) {
    constexpr size_t mostArguments = 99;
    const CalcSymbol& routine = *step.symbol;
    const bool isFunction = routine.kind == CalcSymbol::function;
    if (step.arguments > mostArguments) {
      tell(isFunction ? "Too many arguments in function:" : "Too many arguments in procedure:", routine.name);
      throw Stop{};
    }
    // A negative count in the symbol stands for one or more arguments; otherwise the number must
    // match exactly. The compiler only counts them, so a wrong number shows when the call is
    // reached.
    if (routine.arguments < 0 ? step.arguments == 0 : step.arguments != static_cast<size_t>(routine.arguments)) {
      tell("Illegal number of arguments: ", routine.name);
      throw Stop{};
    }
    // The topmost values, in the order written: f(1, 2) gets {1, 2}. They are copied before the
    // stack shrinks.
    const std::vector<double> arguments(stack.end() - static_cast<std::ptrdiff_t>(step.arguments), stack.end());
    stack.resize(stack.size() - step.arguments);
    CalcError error = CalcError::none;
    const double result = routine.routine(arguments, error);
    check(error, routine.name);
    // A procedure's result is dropped, in keeping with the compiler, which accepts no procedure
    // inside an expression.
    if (isFunction) stack.push_back(result);
  }

  void run(const Step& step) {
    CalcError error = CalcError::none;
    switch (step.kind) {
    case Step::number: stack.push_back(step.value); break;
    case Step::variable: stack.push_back(step.symbol->value); break;
    // The value stays on the stack, below what later statements push, and none of them reaches
    // down to it.
    case Step::assign: step.symbol->value = stack.back(); break;
    case Step::add: combine(std::plus()); break;
    case Step::subtract: combine(std::minus()); break;
    case Step::multiply: combine(std::multiplies()); break;
    case Step::divide: combine(std::divides()); break;
    case Step::power:
      // The operation sets the error through the reference, so check must follow combine.
      combine([&](double x, double y) { return GlCalcPowerValue(x, y, error); });
      check(error, "exponentiation");
      break;
    case Step::negate: stack.back() = -stack.back(); break;
    case Step::call: call(step); break;
    case Step::print: GlOutput(channelNormal, "    " + generalText(pop()) + "\n"); break;
    case Step::give: GlTtyPushNumber(pop()); break;
    case Step::giveText:
      if (!StrIsBlank(step.text)) GlTtyRunLine(step.text);
      break;
    }
  }

  std::vector<Step> steps;
  size_t cells = 1; // the last one ends the program
  std::vector<double> stack;
};

// --- the language --------------------------------------------------------------------------------------------------

class Compiler {
public:
  Compiler(std::string_view line, Machine& to) : reader(line), machine(to) {}

  // Compiles the whole line before anything runs, so a mistake in the last statement also keeps
  // the first from running. Each statement takes at least one word or throws, which is what ends
  // this loop.
  void line() {
    while (!atEnd(reader.next())) {
      // Null unless the statement begins with a name, and then a syntax error gets no explanation.
      begun = reader.next().symbol;
      openCalls = 0;
      try {
        statement();
      } catch (const SyntaxError&) {
        {
          // The inner braces end the aside before explain() speaks.
          const GlOutcomeAside aside; // what explains it is the reason
          tell("syntax error");
        }
        explain();
        throw Stop{};
      }
    }
  }

private:
  struct SyntaxError {};

  // How tightly an operator binds.
  enum Rank { none, sum, product, sign, power };

  static Rank rankOf(const Word& word) {
    if (word.kind == Word::power) return power;
    if (word.is('+') || word.is('-')) return sum;
    return word.is('*') || word.is('/') ? product : none;
  }

  static bool atEnd(const Word& word) { return word.kind == Word::newline || word.kind == Word::end; }

  void expect(char character) {
    if (!reader.next().is(character)) throw SyntaxError{};
    reader.take();
  }

  // What the user probably meant by a statement with a mistake.
  void explain() {
    if (!begun) return;
    if (begun->kind == CalcSymbol::show)
      GlTtySymShow(*begun);
    else if (begun->kind == CalcSymbol::undefined)
      tell(begun->name, "is undefined");
    else if (openCalls > 0 && beganWithCall())
      tell("Illegal argument in", begun->name);
  }

  bool beganWithCall() const {
    return begun && (begun->kind == CalcSymbol::function || begun->kind == CalcSymbol::procedure);
  }

  // The order of the tests matters. A name before "=" is an assignment even when it is a
  // procedure, which gives the message that it is a builtin one; show comes earlier still, so
  // "show = 1" explains show.
  void statement() {
    const Word& first = reader.next();
    if (first.kind == Word::text) {
      machine.add({.kind = Step::giveText, .text = reader.take().content}, 1);
    } else if (first.isA(CalcSymbol::show)) {
      show();
    } else if (first.kind == Word::name && reader.second().is('=')) {
      assignment();
    } else if (first.isA(CalcSymbol::procedure)) {
      call();
    } else {
      expression(sum);
      machine.add({.kind = Step::give});
    }
  }

  // Information on an item is given at once, while compiling. Only an expression makes a step:
  // "show x" describes x, "show x+1" prints a value. Either way show must be the last statement of
  // the line.
  void show() {
    const CalcSymbol& itself = *reader.take().symbol;
    if (atEnd(reader.next())) {
      GlTtySymShow(itself);
    } else if (reader.next().kind == Word::name && atEnd(reader.second())) {
      GlTtySymShow(*reader.take().symbol);
    } else {
      expression(sum);
      if (!atEnd(reader.next())) throw SyntaxError{};
      machine.add({.kind = Step::print});
    }
  }

  void assignment() {
    CalcSymbol& target = *reader.take().symbol;
    expect('=');
    const bool settable = target.kind == CalcSymbol::variable || target.kind == CalcSymbol::undefined;
    // A mistake on the right side is then reported as a syntax error alone; the message about the
    // name itself comes only after a correct expression.
    if (!settable) begun = nullptr;
    expression(sum);
    if (settable) {
      // Changed only after the right side is compiled, so "x=x+1" with a new x is still an error
      // and says "x is undefined". From here on the rest of the line may use x; its value follows
      // at run time.
      target.kind = CalcSymbol::variable;
      machine.add({.kind = Step::assign, .symbol = &target}, 2);
      return;
    }
    tell(target.name, target.kind == CalcSymbol::constant   ? "is a constant"
                      : target.kind == CalcSymbol::function ? "is a builtin function"
                                                            : "is a builtin procedure");
    throw Stop{};
  }

  // Everything that binds at least as tightly as the rank.
  void expression(Rank least) {
    constexpr int deepest = 150;
    // Counts expressions that are open at the same time. Parentheses and chains of ** add up,
    // whereas "1+1+1" returns to the same depth after each operand.
    if (++depth > deepest) {
      tell("yacc stack overflow");
      throw Stop{};
    }
    operand();
    // An operator that binds too loosely is left for the caller. A following word without a rank
    // ends the expression and may begin the next statement, but "2 -3" is a subtraction.
    while (rankOf(reader.next()) != none && rankOf(reader.next()) >= least) {
      const Word operation = reader.take();
      const Rank rank = rankOf(operation);
      // One rank higher for the right side groups to the left: 7-2-1 is (7-2)-1, or 4. The same
      // rank for ** groups to the right: 2**3**2 is 2**9, or 512.
      expression(rank == power ? power : static_cast<Rank>(rank + 1)); // only ** goes from right to left
      machine.add({.kind = rank == power       ? Step::power
                           : operation.is('+') ? Step::add
                           : operation.is('-') ? Step::subtract
                           : operation.is('*') ? Step::multiply
                                               : Step::divide});
    }
    --depth;
  }

  void operand() {
    const Word& word = reader.next();
    if (word.is('-') || word.is('+')) {
      const bool negative = reader.take().is('-');
      // The sign takes in a following power, but no product: -2**2 is -(2**2), or -4. It may also
      // stand after an operator, as in 2**-1.
      expression(power);
      if (negative) machine.add({.kind = Step::negate});
    } else if (word.is('(')) {
      reader.take();
      expression(sum);
      expect(')');
    } else if (word.kind == Word::number) {
      machine.add({.kind = Step::number, .value = reader.take().value}, 1);
    } else if (word.isA(CalcSymbol::constant)) {
      // A constant is put into the program as a number, while a variable is looked up at run time,
      // as an earlier statement of the line may set it.
      machine.add({.kind = Step::number, .value = reader.take().symbol->value}, 1);
    } else if (word.isA(CalcSymbol::variable)) {
      machine.add({.kind = Step::variable, .symbol = reader.take().symbol}, 2);
    } else if (word.isA(CalcSymbol::function)) {
      call();
    } else {
      // Undefined names, procedures, texts and the end of the line all arrive here.
      throw SyntaxError{};
    }
  }

  void call() {
    CalcSymbol* routine = reader.take().symbol;
    expect('(');
    // Counted only after the parenthesis, so "sin 1" is a syntax error without a word about
    // arguments.
    ++openCalls;
    size_t count = 0;
    if (!reader.next().is(')')) {
      do {
        if (count > 0) reader.take(); // the comma
        expression(sum);
        ++count;
      } while (reader.next().is(','));
    }
    expect(')');
    // Once the outermost call is closed, later mistakes are no longer blamed on it. In
    // "sin(cos(1)+)" closing cos leaves one call open, so sin is still named.
    if (--openCalls == 0 && beganWithCall()) begun = nullptr;
    machine.add({.kind = Step::call, .symbol = routine, .arguments = count}, 2);
  }

  Reader reader;
  Machine& machine;
  const CalcSymbol* begun = nullptr; // the name that the statement begins with
  int openCalls = 0;
  int depth = 0;
};

} // namespace

bool GlTtyCalculate(std::string_view text) {
  try {
    Machine machine;
    // Only the text up to the first newline counts. The machine outlives the compiler, which holds
    // a reference to it.
    Compiler(text.substr(0, text.find('\n')), machine).line();
    // When a step fails, the rest is skipped, but variables set by the steps before it keep their
    // new values.
    machine.run();
    return true;
  } catch (const Stop&) {
    return false;
  }
}

void GlTtyCalcInit() {
  // The symbol show doubles as the mark that this has been done, so a second call changes nothing.
  if (GlTtySymFind("show")) return;
  GlTtySymInstall({.kind = CalcSymbol::show, .name = "show", .text = "show  item    gives information on that item"});
  GlTtyBuiltinsInit();
  GlTtyTheCalculator().run = GlTtyCalculate;
  GlTtyTheCalculator().setDefault = [](double value) { GlTtySymSetVar("default", "Default value", value); };
}
