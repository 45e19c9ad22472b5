// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentType, useState } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { IconButton } from '../buttons/IconButton.tsx';
import '../device/barcodeReader.ts';
import { DecimalInput } from './DecimalInput.tsx';
import { CepInput, PhoneInput, TaxIdInput } from './digitInputs.tsx';
import { Field } from './Field.tsx';
import { Input } from './Input.tsx';
import { MoneyInput } from './MoneyInput.tsx';
import { PasswordInput } from './PasswordInput.tsx';
import { PercentInput } from './PercentInput.tsx';
import { SearchInput } from './SearchInput.tsx';

// The real clock comes back even if a test fails halfway. Unmounting leaves no old field for the
// next test to find.
afterEach(() => {
  vi.useRealTimers();
  cleanup();
});

/**
 * Stops the clock that measures the time between keys. Until `pause` moves it on, all keys count as a barcode reader's,
 * however slow the machine is.
 */
const holdTheClock = () => vi.useFakeTimers({ toFake: ['performance'] });
/**
 * Needs `holdTheClock` first, since only a held clock can be moved by hand.
 */
const pause = () => vi.advanceTimersByTime(60);
/**
 * Without a delay, nothing moves the held clock between keys, so they all arrive at the same
 * instant.
 */
const reader = userEvent.setup({ delay: null });
/**
 * Calls `pause` between keys, so they are 60 ms apart on the held clock. The delay itself uses
 * `setTimeout`, which stays real because only `performance` is faked.
 */
const fingers = userEvent.setup({ delay: 0, advanceTimers: pause });

/** Renders a control in a component that keeps its value. Returns the control's field and the reported values. */
function held<Value>(
  Control: ComponentType<{ value: Value; onChange: (value: Value) => void }>,
  initial: Value,
  props: object = {},
) {
  // Records each reported value before the state changes, so a test can tell what the control
  // reported from what it shows.
  const reported = vi.fn<(value: Value) => void>();
  function Form() {
    const [value, setValue] = useState(initial);
    return (
      <Control
        {...props}
        value={value}
        onChange={(next) => {
          reported(next);
          setValue(next);
        }}
      />
    );
  }
  // The first input in the document is taken, so a test that calls `held` twice must call
  // `cleanup` in between. Otherwise it would get the earlier field again.
  render(<Form />);
  const field = document.querySelector('input');
  if (!field) throw new Error('The control has no field');
  // `last` is a function, so it reads the newest report at each call. It gives undefined before
  // the first one.
  return { field, reported, last: () => reported.mock.lastCall?.[0] };
}

/**
 * Replaces the whole text in a single change without any key events, which is how the controls see
 * a paste over everything.
 */
const paste = (field: HTMLInputElement, text: string) =>
  fireEvent.change(field, { target: { value: text } });

describe('MoneyInput', () => {
  test('fills from the right', async () => {
    const { field, last } = held(MoneyInput<number | null>, null);
    await userEvent.type(field, '1234');
    expect(field.value).toBe('12,34');
    await userEvent.type(field, '{Backspace}');
    // Amounts are in cents, with an underscore before the cents. Backspace leaves "12,3", whose
    // digits 123 are read as 1,23.
    expect(last()).toBe(1_23);
    paste(field, 'R$ 1.234,56');
    expect(last()).toBe(1_234_56);
  });

  test('the first digit begins a new amount, however the field is entered', async () => {
    const { field, last } = held(MoneyInput<number | null>, 50_00);
    const press = { target: field, offset: 1, keys: '[MouseLeft]' };
    // Clicks twice, since a second click before any typing must not stop the first digit from
    // replacing 50,00.
    for (const _press of [1, 2]) await userEvent.pointer(press);
    await userEvent.keyboard('12');
    expect(last()).toBe(12);
    // Typing has begun, so this click only places the caret. The 9 lands after the 0 of "0,12",
    // and "09,12" is read as 912 cents.
    await userEvent.pointer(press);
    await userEvent.keyboard('9');
    expect(last()).toBe(9_12);

    // Leaving the field and coming back by keyboard starts over: 9900 replaces 9,12 instead of
    // continuing it.
    field.blur();
    await userEvent.tab();
    await userEvent.keyboard('9900');
    expect(last()).toBe(99_00);
    // Selects "9," in "99,00". The 1 gives "91,00" with the caret still before the two zeros, so
    // the 2 makes it "912,00".
    field.setSelectionRange(1, 3);
    await userEvent.keyboard('12');
    expect(last()).toBe(912_00);
  });

  // Each scan is a burst of keys at one instant, closed by Enter or Tab. The digits reach the
  // field first, so the last report has to be the amount from before the burst.
  test('gives back the amount that a scanned barcode has run into', async () => {
    holdTheClock();
    const { field, last } = held(MoneyInput<number | null>, null);
    await reader.type(field, '7891234567895{Enter}');
    expect(last()).toBeNull();
    // Separates the scan from the next keys, which would otherwise come at the same instant and
    // look like part of it.
    pause();
    await fingers.type(field, '50');
    pause();
    await reader.type(field, '7891234567895{Enter}');
    expect(last()).toBe(50);
    pause();
    await reader.type(field, '96385074{Tab}');
    expect(last()).toBe(50);
    pause();
    // The amount is still being typed after two scans: 00 continues 50 to 50,00 instead of
    // replacing it. Two digits and Enter at a human pace are not taken for a scan.
    await fingers.type(field, '00{Enter}');
    expect(last()).toBe(50_00);
  });

  test('shows 0 as an amount, or as empty where that is allowed', () => {
    expect(held(MoneyInput<number | null>, 0).field.value).toBe('0,00');
    cleanup();
    expect(held(MoneyInput<number | null>, 0, { allowEmpty: true }).field.value).toBe('');
  });
});

test('numbers and CEPs give back the value that a scanned barcode has run into', async () => {
  holdTheClock();
  // The scan passes the maximum at its third digit, where 789 becomes 300. The old 15 can't be
  // worked out from the field's text any more and must have been remembered.
  const distance = held(DecimalInput, 15 as number | null, { max: 300 });
  await reader.type(distance.field, '7891234567895{Enter}');
  expect([distance.field.value, distance.last()]).toEqual(['15', 15]);
  cleanup();
  pause();
  const cep = held(CepInput, '01310100');
  await reader.type(cep.field, '7891234567895{Enter}');
  expect(cep.last()).toBe('01310100');
});

test('PercentInput keeps what is typed until it loses the focus, and reports at most the maximum', async () => {
  const { field, last } = held(PercentInput, 0 as number | null);
  await userEvent.clear(field);
  await userEvent.type(field, '150');
  // The text and the reported number differ on purpose while typing: the field keeps "150", and
  // the caller gets 100.
  expect([field.value, last()]).toEqual(['150', 100]);
  await userEvent.tab();
  expect(field.value).toBe('100');
  await userEvent.clear(field);
  await userEvent.type(field, '7.555');
  // The dot becomes a comma at once, and the third decimal is cut off instead of rounding 7,555
  // up.
  expect([field.value, last()]).toEqual(['7,55', 7.55]);
});

// Keys arrive one by one, so each case depends on what the field showed before. In "1.234,5" the
// dot already counts as the comma, and all after "1,23" is dropped. Without decimals, "2.500"
// shows "2" until the third digit after the dot makes it 2500. Backspace after "12," removes the
// 2, because the comma isn't shown, so a 5 then gives 15.
describe('DecimalInput', () => {
  // The cast lets `held` accept both numbers and null as reported values. Each case starts with an
  // empty field.
  const number = null as number | null;

  test.each([
    { keys: '12,345', shown: '12,34', value: 12.34 },
    { keys: '150', shown: '100', value: 100 },
    { keys: '-5', shown: '5', value: 5 },
    { keys: '-5', props: { min: -90 }, shown: '-5', value: -5 },
    { keys: '-', props: { min: -90 }, shown: '-', value: 0 },
    { keys: '1.234,5', shown: '1,23', value: 1.23 },
    { keys: ',', shown: '0', value: 0 },
    { keys: ',99', shown: '0,99', value: 0.99 },
    { keys: '-,99', props: { min: -90 }, shown: '-0,99', value: -0.99 },
    { keys: '12,57', props: { decimals: 0 }, shown: '12', value: 12 },
    { keys: '2.500', props: { decimals: 0, max: 30_000 }, shown: '2500', value: 2500 },
    { keys: '1.234.567,8', props: { decimals: 0, max: 9e6 }, shown: '1234567', value: 1_234_567 },
    { keys: '12,{Backspace}5', props: { decimals: 0 }, shown: '15', value: 15 },
    { keys: '7{Backspace}', shown: '', value: 0 },
    { keys: '7{Backspace}', props: { allowEmpty: true }, shown: '', value: null },
  ])('reads $keys as $value $props', async ({ keys, props, shown, value }) => {
    const { field, last } = held(DecimalInput, number, props);
    await userEvent.type(field, keys);
    expect([field.value, last()]).toEqual([shown, value]);
  });

  test('shows a number as it is given once nobody types', async () => {
    const { field } = held(DecimalInput, 4.125 as number | null);
    // `decimals` limits only what is typed, so a given value keeps its third decimal.
    expect(field.value).toBe('4,125');
    await userEvent.clear(field);
    await userEvent.type(field, '07,');
    // The text stays as typed because it already equals the number 7. It is formatted from the
    // value only after the field loses the focus.
    expect(field.value).toBe('07,');
    await userEvent.tab();
    expect(field.value).toBe('7');
  });
});

describe('PhoneInput', () => {
  test.each([
    {
      what: 'a number copied with its country code',
      before: '',
      text: '+55 11 98765-4321',
      after: '11987654321',
    },
    {
      what: 'the same over another number',
      before: '11999990000',
      text: '+55 (11) 3333-4444',
      after: '1133334444',
    },
    {
      what: 'a number with the 0 that is dialled before its area code',
      before: '',
      text: '011 98765-4321',
      after: '11987654321',
    },
    {
      what: 'the same 0, typed',
      before: '0119876543',
      text: '01198765432',
      after: '1198765432',
    },
    {
      what: 'a digit too many, typed',
      before: '11987654321',
      text: '(11) 98765-43217',
      after: '11987654321',
    },
    {
      what: 'a digit too many in area 55',
      before: '55987654321',
      text: '(55) 98765-43217',
      after: '55987654321',
    },
    {
      what: 'a foreign number without its +, whose first digits may be those of a stranger',
      before: '11987654321',
      text: '351912345678',
      after: '351912345678',
    },
    { what: 'the first digits', before: '', text: '(11) 9', after: '119' },
  ])('$what', ({ before, text, after }) => {
    // A change counts as typed if it adds exactly one digit to `before`. Typed numbers are cut to
    // 11 digits, while pasted ones keep them all. 351912345678 is one digit longer than the number
    // before it, but removing the 3 doesn't give that number, so it counts as pasted.
    const { field, last } = held(PhoneInput, before as string | null);
    paste(field, text);
    expect(last()).toBe(after);
  });

  test.each([
    { keys: '+55 11 97777-6666', value: '11977776666' },
    { keys: '5511977776666', value: '11977776666' },
    { keys: '+55 11 3333-4444', value: '1133334444' },
    { keys: '+55 91 98888-7777', value: '91988887777' },
    { keys: '5591988887777', value: '91988887777' },
    { keys: '+55 55 98765-4321', value: '55987654321' },
    { keys: '55 98765-4321', value: '55987654321' },
    { keys: '55 3333-4444', value: '5533334444' },
    { keys: '0 11 97777-6666', value: '11977776666' },
    { keys: '0 15 11 97777-6666', value: '11977776666' },
    { keys: '0800 123 4567', value: '08001234567' },
    { keys: '+351 912 345 678', value: '+351912345678' },
    { keys: '+54 9 11 2345-6789', value: '+5491123456789' },
    { keys: '+1 212 555 0123', value: '+12125550123' },
  ])('"$keys" is $value, typed or pasted', async ({ keys, value }) => {
    const { field, last } = held(PhoneInput, '' as string | null);
    // Typing is the harder way, since the field changes in between. After the 11 digits
    // 55119777766 it drops the 55 and holds 119777766. The last two digits are then added to the
    // remembered text, not to the shown one.
    await reader.type(field, keys);
    expect(last()).toBe(value);
    // An empty text doesn't continue the old number, so this also replaces the remembered digits.
    // The paste starts afresh.
    await userEvent.clear(field);
    paste(field, keys);
    expect(last()).toBe(value);
  });

  test('a digit corrected in the middle leaves the caret where it was', async () => {
    const { field } = held(PhoneInput, '11987654321' as string | null);
    // Position 7 in "(11) 98765-4321" is right after the 8, which Backspace removes. Ten digits
    // remain, so the hyphen moves as well.
    await userEvent.type(field, '{Backspace}', {
      initialSelectionStart: 7,
      initialSelectionEnd: 7,
    });
    expect(field.value).toBe('(11) 9765-4321');
    // Three digits, 119, stand before the caret, and in the new text they end at position 6.
    expect(field.selectionStart).toBe(6);
  });
});

test('documents and postal codes take their mask as they are completed', () => {
  const document = held(TaxIdInput, '529982247' as string | null).field;
  paste(document, '52998224725');
  expect(document.value).toBe('529.982.247-25');
  // The word in front must go before the text is cut to 14 characters. Its letters would otherwise
  // fill places of the number, which has exactly 14 without punctuation.
  paste(document, 'CNPJ: 12.abc.345/01de-35');
  expect(document.value).toBe('12.ABC.345/01DE-35');
  cleanup();
  const cep = held(CepInput, '' as string | null).field;
  // Nine digits are given and the last one is dropped, since a CEP has eight.
  paste(cep, '013101009');
  expect(cep.value).toBe('01310-100');
});

test('a search is cleared with one button, which is there only when it helps', async () => {
  const onClear = vi.fn();
  const { field, last } = held(SearchInput, '', { onClear });
  expect(screen.queryByRole('button')).toBeNull();
  await userEvent.type(field, 'top');
  // This is a mouse click, for which the button's handler moves the focus back to the field. A tap
  // would leave the focus alone.
  await userEvent.click(screen.getByRole('button', { name: 'Limpar busca' }));
  expect(last()).toBe('');
  expect(onClear).toHaveBeenCalledOnce();

  // The focus stays in the field, so that the next search can be typed at once.
  expect(document.activeElement).toBe(field);
});

test('a password can be looked at', async () => {
  render(<PasswordInput aria-label="Senha" />);
  const field = screen.getByLabelText('Senha');
  expect(field.getAttribute('type')).toBe('password');
  // The button's label names what the next click does, so it is found under another name once the
  // password is readable.
  await userEvent.click(screen.getByRole('button', { name: 'Mostrar senha' }));
  expect(field.getAttribute('type')).toBe('text');
  expect(screen.getByRole('button', { name: 'Ocultar senha' })).toBeDefined();
});

test('a field ties its control to its label and to the error, which hides the hint', () => {
  render(
    <Field label="Nome" hint="Como no recibo" error="Informe o nome" required>
      {(control) => <Input {...control} />}
    </Field>,
  );
  // The label's text is "Nome *" because of `required`, so the plain string "Nome" wouldn't match
  // it.
  const control = screen.getByLabelText(/^Nome/);
  // Nobody has typed, so an error that is there from the first render must show without a wait.
  const message = screen.getByRole('alert');
  expect(message.textContent).toBe('Informe o nome');
  expect(control.getAttribute('aria-describedby')).toBe(message.id);
  expect(control.getAttribute('aria-invalid')).toBe('true');
  expect(screen.queryByText('Como no recibo')).toBeNull();
});

test.each([
  [5, '5'],
  [100, '99+'],
  [true, ''],
  [0, null],
])('a badge of %s shows %s', (badge, shown) => {
  render(<IconButton badge={badge} />);
  // Tells an empty badge from none: `true` gives a span with the text '', while 0 gives no span,
  // which becomes null here.
  expect(screen.getByRole('button').querySelector('span')?.textContent ?? null).toBe(shown);
});
