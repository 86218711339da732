#include "environment/calculator/calculator.h"
#include "base/output.h"
#include "environment/linemode/tokens.h"

#include <gtest/gtest.h>

#include <cmath>
#include <string>

namespace {

class Calculator : public testing::Test {
protected:
  Calculator() {
    reset();
    GlTtyCalcInit();
  }
  ~Calculator() override { reset(); }

  static void reset() {
    GlTtyCalcReset();
    GlTtyPending().clear();
    GlOutReset();
  }

  // What a line shows, mistakes included, and then the values that it gives to line mode.
  static std::string run(std::string_view line) {
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    GlTtyCalculate(line);
    std::string all = testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr();
    for (const GlTtyToken& token : GlTtyPending()) all += token.value.value_or("") + ";";
    GlTtyPending().clear();
    return all;
  }
};

TEST_F(Calculator, ComputesAndTells) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"? 2**3**2", "    512\n"},
      {"? -2**2", "    -4\n"},
      {"(-2)**2", "4;"},
      {"7-2-1", "4;"},
      {"2**-1*4", "2;"},
      {"2*-3", "-6;"},
      {"2.111**3", "9.407293631;"},
      {"1D3+.5e1", "1005;"},
      {"5/2", "2.5;"},
      {"x = log10(1000)", ""},
      {"X*2", "6;"},
      {"x=2 x**x", "4;"}, // two statements
      {"show min(((x+2)/(sin(0.55)-sin(0.40))-sin(x)), 1)", "    1\n"},
      {"?x", "  x = 2 is a variable\n"},
      {"show pi", "  pi = 3.141592654 is a constant\n"},
      {"show Sin", "  sin(x) : sinus function at x radians\n"},
      {"show q", "  q is undefined\n"},
      {"? ", "  show  item    gives information on that item\n"},
      {"\"PRINT 5\"", "PRINT;5;"},
      {"z = 1/0", ""},
      {"? -1e400", "    -Inf\n"}, // not 0
      // mistakes: nothing of the line is done
      {"1 x=9 )", "syntax error\n"},
      {"x", "2;"},
      {"pi = 3", "pi is a constant\n"},
      {"sin = 3", "sin is a builtin function\n"},
      {"setseed = 3", "setseed is a builtin procedure\n"},
      {"y + 1", "syntax error\ny is undefined\n"},
      {"x = y", "syntax error\n"},
      {"sin(1, )", "syntax error\nIllegal argument in sin\n"},
      {"sin(1) + cos( )+*", "syntax error\n"},
      {"2^3", "syntax error\n"},
      {"3e", "3;2.718281828;"},
      // values that cannot be computed
      {"sin(1,2)", "Illegal number of arguments:  sin\n"},
      {"max()", "Illegal number of arguments:  max\n"},
      {"(-8)**(1/3)", "Illegal argument value: exponentiation\n"},
      {"w = log(0)", "Illegal argument value: log\n"},
      {"? w", "  w = 0 is a variable\n"},
      {"gamma(0)", "Cannot calculate function: gamma\n"},
      {"ingamma(0.5,0.001)", "Cannot calculate function: ingamma\n"},
  };
  for (const auto& [line, result] : cases) EXPECT_EQ(run(line), result) << line;
}

TEST_F(Calculator, RefusesLinesThatAreTooLong) {
  std::string sum = "k = 1", nested(200, '(');
  for (int i = 0; i < 1000; ++i) sum += "+1";
  EXPECT_EQ(run(sum), "Program too big\n");
  EXPECT_EQ(run(nested), "yacc stack overflow\n");
  std::string many = "max(1";
  for (int i = 0; i < 99; ++i) many += ",1";
  EXPECT_EQ(run(many + ")"), "Too many arguments in function: max\n");
}

// Expected values: from the functions of the standard library, and tables of the normal distribution.
TEST_F(Calculator, HasItsFunctions) {
  const struct {
    std::string_view expression;
    double value, tolerance;
  } cases[] = {
      {"gamma(5)", 24, 1e-4},
      {"gamma(0.5)", std::tgamma(0.5), 1e-6},
      {"ingamma(2,3)", 4 * std::exp(-3), 1e-7},
      {"ingamma(2,0)-gamma(2)", 0, 0},
      {"ingamma(1,1)", std::exp(-1), 1e-7},
      {"stdnorminv(0.975)", 1.959964, 4.5e-4},
      {"normalinv(0.5,10,2)", 10, 0},
      {"stdnormdist(-1.5)", 0.0668072, 1e-7},
      {"normaldist(13,10,2)", 0.9331928, 1e-7},
      {"normaldens(10,10,2)", 0.1994711, 1e-7},
      {"frac(-1.25)", 0.75, 0},
      {"int(-1.25)", -1, 0},
      {"mod(-7,3)", -1, 0},
      {"irnd(0.5)", -1, 0},
      {"deg*asin(1)", 90, 1e-9},
  };
  for (const auto& c : cases) EXPECT_NEAR(std::stod(run(c.expression)), c.value, c.tolerance) << c.expression;

  run("setseed(42)");
  const std::string first = run("rand()") + run("rand()");
  run("setseed(42)");
  EXPECT_EQ(run("rand()") + run("rand()"), first);
  double sum = 0;
  for (int i = 0; i < 2000; ++i) {
    const double drawn = std::stod(run("irnd(6)"));
    EXPECT_TRUE(drawn >= 1 && drawn <= 6);
    sum += drawn;
  }
  EXPECT_NEAR(sum / 2000, 3.5, 0.2); // five times its standard deviation
}

TEST_F(Calculator, KeepsThePromptsDefault) {
  run("show default"); // asked for before there is one
  EXPECT_TRUE(GlTtySymSetVar("default", "Default value", 3));
  EXPECT_EQ(run("default*2"), "6;");
  EXPECT_FALSE(GlTtySymSetVar("pi", "", 3));
}

} // namespace
