// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AnimatedNumber } from './AnimatedNumber.tsx';
import { DeltaBadge } from './DeltaBadge.tsx';
import { KpiCard } from './KpiCard.tsx';
import { PriceTag } from './PriceTag.tsx';
import { ProgressBar } from './ProgressBar.tsx';
import { ProgressRing } from './ProgressRing.tsx';

// Without this, elements of earlier cases would stay in the document, and queries by role or text
// could find several matches.
afterEach(cleanup);

// The old price shows only if it is higher than the current one. An equal or lower one is left
// out, and hiding masks both prices with a single text.
test.each([
  { price: { cents: 39_90, oldCents: 49_90 }, text: 'R$ 49,90 R$ 39,90' },
  { price: { cents: 39_90, oldCents: 39_90 }, text: 'R$ 39,90' },
  { price: { cents: 39_90, oldCents: 20_00 }, text: 'R$ 39,90' },
  { price: { cents: 39_90, oldCents: 49_90, hidden: true }, text: 'R$ ••••' },
])('a price tag reads $text', ({ price, text }) => {
  const { container } = render(<PriceTag {...price} />);
  expect(container.textContent).toBe(text);
});

// `invert` is for figures where a fall is good news, such as costs: it swaps the colours but not
// the sign.
test.each([
  { value: 3, invert: false, colour: 'success' },
  { value: -3, invert: false, colour: 'danger' },
  { value: -3, invert: true, colour: 'success' },
  { value: 3, invert: true, colour: 'danger' },
])('a change of $value, inverted: $invert, is shown as $colour', ({ value, invert, colour }) => {
  render(<DeltaBadge value={value} invert={invert} />);
  expect(screen.getByText(/%$/).className).toContain(`text-${colour}`);
});

// The shift is the filled percentage minus 100: 7 of 10 gives -30. An empty bar stops at -98, so a
// sliver remains. Going over the maximum stops at 0, and a maximum of 0 counts as empty.
test.each([
  { value: 0, max: 10, tone: 'primary', shift: -98 },
  { value: 7, max: 10, tone: 'primary', shift: -30 },
  { value: 8, max: 10, tone: 'warning', shift: -20 },
  { value: 12, max: 10, tone: 'danger', shift: 0 },
  { value: 5, max: 0, tone: 'primary', shift: -98 },
])('$value of $max fills the bar in $tone', ({ value, max, tone, shift }) => {
  render(<ProgressBar label="Fotos" value={value} max={max} />);
  const filled = screen.getByRole('progressbar', { name: 'Fotos' }).firstElementChild;
  expect(filled?.className).toContain(`bg-${tone}`);
  expect(filled?.getAttribute('style')).toContain(`translateX(${shift}%)`);
});

// The text follows the limited fraction, so it stays between 0% and 100% even when the value is
// out of range.
test.each([
  { value: 3, max: 4, text: '75%' },
  { value: 150, max: 100, text: '100%' },
  { value: -5, max: 100, text: '0%' },
  { value: 5, max: 0, text: '0%' },
])('a ring of $value in $max reads $text', ({ value, max, text }) => {
  render(<ProgressRing value={value} max={max} aria-label="Meta" />);
  expect(screen.getByRole('progressbar', { name: 'Meta' }).textContent).toBe(text);
});

// No change is not bad news, even when inverted.
test.each([
  { delta: -5, invertDelta: false, tone: 'danger' },
  { delta: -5, invertDelta: true, tone: 'chart-1' },
  { delta: 3, invertDelta: true, tone: 'danger' },
  { delta: 0, invertDelta: true, tone: 'chart-1' },
])('the line of a metric card warns of bad news: $delta, $invertDelta', ({ tone, ...change }) => {
  const { container } = render(<KpiCard label="Custos" value="3" sparkline={[1, 2]} {...change} />);
  // The sparkline is found by its inline height. Its outer element has the tone class even while
  // no width is measured and no line is drawn.
  expect(container.querySelector('[style*="height: 40px"]')?.className).toContain(`text-${tone}`);
});

test('a metric card shows no old figure while it loads', () => {
  const metric = { label: 'Vendas', value: '12', delta: 3, deltaLabel: 'vs. ontem' };
  const { container, rerender } = render(<KpiCard {...metric} />);
  expect(container.textContent).toBe('Vendas12+3%vs. ontem');

  // The same props are passed again, so only `loading` can make the value, the change and its
  // label disappear.
  rerender(<KpiCard {...metric} loading />);
  expect(container.textContent).toBe('Vendas');
});

describe('a counting number', () => {
  beforeEach(() => {
    // Time moves on only through `pass`, so a test can stop in the middle of a count without
    // waiting.
    vi.useFakeTimers();
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  // Starts the count on mounting, so these tests need no observer.
  const money = { format: 'money', startOnView: false } as const;
  // The running number is hidden from screen readers. The final value is in a second element,
  // which is why both can be checked during a count.
  const counter = () => document.querySelector('[aria-hidden]')?.textContent;
  // `act` makes React apply the updates from the frames before the next check.
  const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));

  test('counts to its value, and from where it stands to the next one', () => {
    const { rerender } = render(<AnimatedNumber {...money} value={100_00} />);
    expect(counter()).toBe('R$ 0,00');

    pass(200);
    const reached = counter();
    // Any amount from 10,00 to 99,99 will do: the count must be under way, but its exact position
    // doesn't matter.
    expect(reached).toMatch(/^R\$ [1-9]\d,\d\d$/);
    expect(screen.getByText('R$ 100,00')).not.toBeNull();

    rerender(<AnimatedNumber {...money} value={50_00} />);
    // The new count starts from the number reached, with no jump back to zero.
    expect(counter()).toBe(reached);
    pass(1000);
    expect(counter()).toBe('R$ 50,00');
  });

  test('waits until it is on screen', () => {
    let comeIntoView = () => {};
    vi.stubGlobal(
      'IntersectionObserver',
      class {
        constructor(notify: (entries: { isIntersecting: boolean }[]) => void) {
          // Hands the callback to the test, which can then report the element as visible whenever
          // it wants.
          comeIntoView = () => notify([{ isIntersecting: true }]);
        }
        observe() {}
        disconnect() {}
      },
    );
    render(<AnimatedNumber value={12} />);
    // Longer than a count is given elsewhere here, so a number that hadn't waited would have moved
    // by now.
    pass(2000);
    expect(counter()).toBe('0');

    act(comeIntoView);
    pass(1000);
    expect(counter()).toBe('12');
  });

  test('a new format shows at once: that is how amounts are hidden', () => {
    const { rerender, container } = render(<AnimatedNumber {...money} value={100_00} />);
    pass(1000);
    rerender(<AnimatedNumber {...money} value={100_00} format={() => 'R$ ••••'} />);
    // The text appears twice because the visible number and the one for screen readers must both
    // be masked. No time passes after the change, so an amount that lingers for a frame would fail
    // here.
    expect(container.textContent).toBe('R$ ••••R$ ••••');
  });

  test('does not count for those who prefer reduced motion', () => {
    // Answers yes to every media query, including the one for reduced motion.
    vi.stubGlobal('matchMedia', () => ({
      matches: true,
      addEventListener: () => {},
      removeEventListener: () => {},
    }));
    render(<AnimatedNumber value={12} />);
    expect(counter()).toBe('12');
  });
});
