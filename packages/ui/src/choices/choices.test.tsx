// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { Checkbox } from './Checkbox.tsx';
import { Chip } from './Chip.tsx';
import { OptionCards } from './OptionCards.tsx';
import { PillTabs } from './PillTabs.tsx';
import { QuantityStepper } from './QuantityStepper.tsx';
import { SegmentedControl } from './SegmentedControl.tsx';
import { SwitchRow } from './SwitchRow.tsx';
import { Tabs, TabsPanel } from './Tabs.tsx';

// Unmounts what each test rendered. All tests share one document, so a leftover group or tab would
// also match the role queries of the next test.
afterEach(cleanup);

/**
 * The disabled option stands between the two enabled ones, so an arrow key that doesn't skip it
 * ends on the wrong option in either direction.
 */
const deliveries = [
  { value: 'pickup', label: 'Retirada' },
  { value: 'post', label: 'Correios', disabled: true },
  { value: 'courier', label: 'Motoboy' },
];

/**
 * Both components take the same props here, so one set of tests covers them.
 */
interface DeliveryProps {
  Group: typeof SegmentedControl | typeof OptionCards;
  initial: string;
  onReport: (value: string) => void;
}

/**
 * Holds the chosen value as a page would. The groups are controlled: without this state, the
 * second arrow key would start from the initial option again.
 */
function Delivery({ Group, initial, onReport }: DeliveryProps) {
  const [value, setValue] = useState(initial);
  const onChange = (next: string) => {
    // Reports each call before storing it, even if the value stays the same. React may skip a
    // render for an equal value, but the report still counts.
    onReport(next);
    setValue(next);
  };
  return <Group aria-label="Entrega" value={value} onChange={onChange} options={deliveries} />;
}

describe.each([
  { name: 'SegmentedControl', Group: SegmentedControl },
  { name: 'OptionCards', Group: OptionCards },
])('$name', ({ Group }) => {
  // Returns the spy, so that a test can check which values were reported and in which order.
  function held(initial: string) {
    const reported = vi.fn<(value: string) => void>();
    render(<Delivery Group={Group} initial={initial} onReport={reported} />);
    return reported;
  }

  test('is one stop for the Tab key, and arrow keys choose past what is disabled', async () => {
    const reported = held('pickup');
    await userEvent.tab();
    // Goes from Retirada past the disabled Correios to Motoboy, which must be both checked and
    // focused.
    await userEvent.keyboard('{ArrowRight}');
    expect(screen.getByRole('radio', { name: 'Motoboy', checked: true })).toBe(
      document.activeElement,
    );
    // From Motoboy, the right arrow wraps round to Retirada, and the up arrow wraps back to
    // Motoboy. With Alt held, the left arrow must report nothing, since browsers use that
    // combination to go back. That leaves three reports in all.
    await userEvent.keyboard('{ArrowRight}{ArrowUp}{Alt>}{ArrowLeft}{/Alt}');
    expect(reported.mock.calls.flat()).toEqual(['courier', 'pickup', 'courier']);
    // The group is the only thing on the page that takes focus. If its other options were tab
    // stops too, this Tab would land on one of them instead of leaving for the body.
    await userEvent.tab();
    expect(document.activeElement).toBe(document.body);
  });

  test('reports the chosen option again when it is pressed again', async () => {
    const reported = held('courier');
    // Motoboy is already chosen. A native radio input fires no change event in that case, so a
    // group that relied on it alone would stay silent here.
    await userEvent.click(screen.getByRole('radio', { name: 'Motoboy' }));
    expect(reported).toHaveBeenCalledWith('courier');
  });

  test('can be reached while nothing is chosen', async () => {
    // No option has the value 'none'. If only the chosen option were a tab stop, the keyboard
    // could never enter the group.
    held('none');
    await userEvent.tab();
    expect(document.activeElement?.textContent).toBe('Retirada');
  });
});

describe('QuantityStepper', () => {
  // Each case names either `up` or `down`, which selects the button to press. The results show the
  // limits at work: 361 + 5 would be 366 and becomes 365, and 3 - 5 would be -2 and becomes 1. In
  // floating point, 0.1 + 0.2 gives 0.30000000000000004, so the decimal case needs rounding. The
  // last case sets no minimum and expects 0 to be the least.
  test.each([
    { what: 'stops at the most', value: 361, props: { min: 1, max: 365, step: 5 }, up: 365 },
    { what: 'stops at the least', value: 3, props: { min: 1, step: 5 }, down: 1 },
    { what: 'adds decimals exactly', value: 0.1, props: { step: 0.2 }, up: 0.3 },
    { what: 'offers no more than the most', value: 365, props: { max: 365 }, up: undefined },
    { what: 'offers no less than the least', value: 0, props: {}, down: undefined },
  ])('$what', async ({ value, props, ...expected }) => {
    const onChange = vi.fn();
    render(<QuantityStepper value={value} onChange={onChange} {...props} />);
    // Looks for the key and not for its value: `up: undefined` must still press the button that
    // increases.
    const name = 'up' in expected ? 'Aumentar' : 'Diminuir';
    await userEvent.click(screen.getByRole('button', { name }));
    // Without any call, `lastCall` is undefined. A case that expects undefined therefore checks
    // that the press reported nothing.
    expect(onChange.mock.lastCall?.[0]).toBe('up' in expected ? expected.up : expected.down);
  });

  test.each([
    [0.5, '0,5'],
    [1500, '1500'],
  ])('shows %s as %s', (value, shown) => {
    render(<QuantityStepper value={value} onChange={() => {}} />);
    // Compares the text of the whole group, so the buttons must not add text of their own. The
    // number has a decimal comma but no separator for thousands.
    expect(screen.getByRole('group', { name: 'Quantidade' }).textContent).toBe(shown);
  });
});

test('a chip that can be chosen and removed has a button for each', async () => {
  const onClick = vi.fn();
  const onRemove = vi.fn();
  render(
    <Chip selected onClick={onClick} onRemove={onRemove} removeLabel="Remover cupom">
      Cupom
    </Chip>,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Cupom', pressed: true }));
  // Counts both spies after each press, so that a press that reaches the other button's handler as
  // well is noticed. The second count must leave `onClick` at 1.
  expect([onClick, onRemove].map((call) => call.mock.calls.length)).toEqual([1, 0]);
  await userEvent.click(screen.getByRole('button', { name: 'Remover cupom' }));
  expect([onClick, onRemove].map((call) => call.mock.calls.length)).toEqual([1, 1]);
});

test('a pill shows a count of 0, but no missing one', () => {
  // A count of 0 is falsy in JavaScript, so it must be told apart from a count that wasn't given.
  const items = [
    { value: 'all', label: 'Todos' },
    { value: 'new', label: 'Novos', count: 0 },
  ];
  render(<PillTabs value="all" onChange={() => {}} items={items} />);
  // A string name must match in full, so any text shown in place of the missing count would make
  // this query fail.
  expect(screen.getByRole('tab', { name: 'Todos', selected: true })).toBeDefined();
  expect(screen.getByRole('tab', { name: 'Novos 0' })).toBeDefined();
});

/**
 * Keeps the open tab in state, because `Tabs` gets its value from outside and a click only asks
 * for a change.
 */
function Product() {
  const [tab, setTab] = useState('items');
  const tabs = [
    { value: 'items', label: 'Itens' },
    { value: 'stock', label: 'Estoque' },
  ];
  return (
    <Tabs value={tab} onValueChange={setTab} tabs={tabs}>
      <TabsPanel value="items">Três itens</TabsPanel>
      <TabsPanel value="stock">Nada em estoque</TabsPanel>
    </Tabs>
  );
}

test('a page shows the panel of its open tab', async () => {
  render(<Product />);
  await userEvent.click(screen.getByRole('tab', { name: 'Estoque' }));
  // Finding the panel by the name 'Estoque' also checks that it is labelled by its tab, since its
  // own text is different.
  expect(screen.getByRole('tabpanel', { name: 'Estoque' }).textContent).toBe('Nada em estoque');
});

test('the texts of a checkbox and of a switch belong to it, and press it', async () => {
  const onCheck = vi.fn();
  const onSwitch = vi.fn();
  // The checkbox starts unchecked and the switch starts on, so a press must report true for one
  // and false for the other.
  render(
    <>
      <Checkbox checked={false} onCheckedChange={onCheck} label="Guardei" description="No cofre" />
      <SwitchRow checked onCheckedChange={onSwitch} title="Som" description="Em cada pedido" />
    </>,
  );
  expect(screen.getByRole('checkbox', { name: 'Guardei', description: 'No cofre' })).toBeDefined();
  expect(screen.getByRole('switch', { name: 'Som', description: 'Em cada pedido' })).toBeDefined();
  await userEvent.click(screen.getByText('No cofre'));
  await userEvent.click(screen.getByText('Em cada pedido'));
  // Expects exactly one call with one argument from each. A press on the text that toggled the
  // control twice would show up here as a second call.
  expect([onCheck.mock.calls, onSwitch.mock.calls]).toEqual([[[true]], [[false]]]);
});
