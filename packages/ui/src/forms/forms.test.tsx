// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type InputHTMLAttributes, useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Button } from '../buttons/Button.tsx';
import '../device/barcodeReader.ts';
import { Field } from '../fields/Field.tsx';
import { Input } from '../fields/Input.tsx';
import { InputField, SelectField } from '../fields/labelledInputs.tsx';
import { Form } from './Form.tsx';

// The time between keys decides what counts as a barcode reader. The tests set it themselves, so that a slow machine
// changes nothing.
beforeEach(() => void vi.useFakeTimers({ toFake: ['performance'] }));
// Each row of the tables below renders its field with the same label, so a leftover from the
// previous row would make getByLabelText throw for finding two.
afterEach(() => {
  vi.useRealTimers();
  cleanup();
});
/**
 * Types at a human pace. Between steps user-event calls `advanceTimers`, which moves the mocked
 * clock by 60 ms whatever the delay is. With `delay: null` it skips that call, so the clock stands
 * still unless the test moves it.
 */
const fingers = { delay: 0, advanceTimers: () => vi.advanceTimersByTime(60) };

/**
 * Only the name "Rita" is accepted; any other marks the second field. The first field is never at
 * fault, which tells a jump to the error apart from a jump to the start of the form.
 */
function NameForm({ onSend, isSending = false }: { onSend: () => void; isSending?: boolean }) {
  const [name, setName] = useState('');
  const [error, setError] = useState('');
  return (
    <Form
      onSubmit={() => (name === 'Rita' ? onSend() : setError('Nome errado'))}
      isSending={isSending}
    >
      <Field label="Outro">{(control) => <Input {...control} />}</Field>
      <Field label="Nome" error={error}>
        {(control) => (
          <Input {...control} value={name} onChange={(event) => setName(event.target.value)} />
        )}
      </Field>
      <button type="submit">Enviar</button>
    </Form>
  );
}

test('a refused form leads to the field at fault, a form on its way is not sent again', async () => {
  const send = vi.fn();
  const user = userEvent.setup(fingers);
  const { rerender } = render(<NameForm onSend={send} />);
  await user.type(screen.getByLabelText('Outro'), 'x{Enter}');
  expect(document.activeElement).toBe(screen.getByLabelText('Nome'));

  // The count of 1 proves that the first Enter sent nothing, since the mock is never reset.
  await user.type(screen.getByLabelText('Nome'), 'Rita{Enter}');
  expect(send).toHaveBeenCalledTimes(1);
  // The sending state comes from the parent, so this render plays the part of a request that is
  // still open.
  rerender(<NameForm onSend={send} isSending />);
  await user.click(screen.getByText('Enviar'));
  expect(send).toHaveBeenCalledTimes(1);
});

test('the Enter of a barcode reader sends nothing', async () => {
  const send = vi.fn();
  render(<NameForm onSend={send} />);
  // The same text and Enter as in the test above, but with 0 ms between keys instead of 60. The
  // pace alone decides that nothing is sent.
  await userEvent.setup({ delay: null }).type(screen.getByLabelText('Nome'), 'Rita{Enter}');
  expect(send).not.toHaveBeenCalled();
});

/**
 * What a row may leave out. `pauseAt` is the index of the key that comes after the longer gap, so
 * 1 means a pause after the first sign.
 */
interface Pause {
  pauseMs: number;
  pauseAt: number;
  field: InputHTMLAttributes<HTMLInputElement>;
}

test.each([
  { who: 'A reader with a pause', keys: '2000000029009', paceMs: 10, pauseMs: 120, isSent: false },
  {
    who: 'A slow reader',
    keys: '1234',
    paceMs: 45,
    field: { inputMode: 'numeric' },
    isSent: false,
  },
  {
    who: 'A reader that pauses after its first sign',
    keys: '1234',
    paceMs: 10,
    pauseMs: 60,
    pauseAt: 1,
    field: { inputMode: 'numeric' },
    isSent: false,
  },
  { who: 'Whoever types a word quickly', keys: 'camiseta', paceMs: 40, isSent: true },
  {
    who: 'Whoever stops after its first letter',
    keys: 'camiseta',
    paceMs: 40,
    pauseMs: 60,
    pauseAt: 1,
    isSent: true,
  },
  { who: 'Whoever stops in it', keys: 'camiseta 38', paceMs: 40, pauseMs: 120, isSent: true },
  {
    who: 'Whoever types a number',
    keys: '12500',
    paceMs: 40,
    pauseMs: 55,
    field: { inputMode: 'numeric' },
    isSent: true,
  },
  {
    who: 'A password manager',
    keys: 'segredo-123',
    paceMs: 1,
    field: { autoComplete: 'current-password' },
    isSent: true,
  },
] as const)('$who sends the form: $isSent', async ({ keys, paceMs, isSent, ...rest }) => {
  // Without `pauseMs` the pace stays even. With it, the default index puts the pause before the
  // fourth key: "12500" gets gaps of 40, 40, 55 and 40 ms between its signs, and 40 ms before
  // Enter.
  const { pauseMs = paceMs, pauseAt = 3, field = {} }: Partial<Pause> = rest;
  const send = vi.fn();
  render(
    <Form onSubmit={send}>
      <input aria-label="Campo" {...field} />
    </Form>,
  );
  screen.getByLabelText('Campo').focus();
  // Sets the first key more than a second apart from anything earlier, whatever the pace of the
  // row.
  vi.advanceTimersByTime(1_000);
  // Enter is an entry of its own, so that it is pressed as one key and follows at the row's pace
  // too.
  for (const [index, key] of [...keys, '{Enter}'].entries()) {
    vi.advanceTimersByTime(index === pauseAt ? pauseMs : paceMs);
    await userEvent.keyboard(key, { delay: null });
  }
  expect(send).toHaveBeenCalledTimes(isSent ? 1 : 0);
});

// Signs within a part are 10 ms apart, parts 60 ms. A lone first sign may belong to the code or
// not: "0" stays before "012345678905", which makes 13 digits, but goes before "2000000029009",
// which has 13 without it.
test.each([
  { what: 'A pause after the first sign', parts: ['2', '000000029009'], value: '2000000029009' },
  { what: 'One more after the second', parts: ['2', '0', '00000029009'], value: '2000000029009' },
  { what: 'A pause after a leading zero', parts: ['0', '012345678905'], value: '0012345678905' },
  { what: "A finger's sign before a code", parts: ['4', '2000000029009'], value: '2000000029009' },
  { what: 'The last 0 of an amount', parts: ['0', '2000000029009'], value: '2000000029009' },
  { what: 'What could be either', parts: ['C', 'AM-0038'], value: '' },
])('$what makes no wrong code', async ({ parts, value }) => {
  // No form surrounds the field, so the outcome is read from its value alone.
  render(<input aria-label="Código" data-takes-codes="true" />);
  const field = screen.getByLabelText<HTMLInputElement>('Código');
  field.focus();
  vi.advanceTimersByTime(1_000);
  for (const part of parts) {
    for (const key of part) {
      await userEvent.keyboard(key, { delay: null });
      vi.advanceTimersByTime(10);
    }
    // Adds to the 10 ms already passed after the part's last sign. The comparison is by value, so
    // no earlier part of a row may equal its last.
    if (part !== parts.at(-1)) vi.advanceTimersByTime(50);
  }
  await userEvent.keyboard('{Enter}', { delay: null });
  expect(field.value).toBe(value);
});

/**
 * The button lives outside the form and goes once the form is sent, so its presence shows whether
 * a submit got through.
 */
function SettingsPage() {
  const [isSaved, setSaved] = useState(false);
  return (
    <>
      <Form id="settings" onSubmit={() => setSaved(true)}>
        <input aria-label="Primeiro" />
      </Form>
      {!isSaved && (
        <button type="submit" form="settings">
          Salvar
        </button>
      )}
    </>
  );
}

test('nor does it press a button that has the focus', async () => {
  render(<SettingsPage />);
  screen.getByText('Salvar').focus();
  const user = userEvent.setup({ delay: null });
  // Enter on a focused button normally clicks it, which would send the form and remove the button.
  await user.keyboard('7891234567895{Enter}');
  expect(screen.getByText('Salvar')).toBeTruthy();
});

test('a page stays where it is when the bar that saves it leaves', async () => {
  render(<SettingsPage />);
  await userEvent.setup({ delay: null }).click(screen.getByText('Salvar'));
  expect(screen.queryByText('Salvar')).toBeNull();
  // The form was sent from outside and no field had been used, so `Form` has nothing to give the
  // focus to. Had it been sent from within, "Primeiro" would have been focused.
  expect(document.activeElement).toBe(document.body);
});

/**
 * The optional field comes first, so landing on "Nome" shows that fields which may stay empty are
 * passed over.
 */
function ExpenseForm({ onSend }: { onSend: () => void }) {
  const [name, setName] = useState('');
  const [account, setAccount] = useState('');
  return (
    <>
      <Form id="expense" onSubmit={onSend}>
        <InputField label="Motivo" />
        <InputField
          required
          label="Nome"
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
        <SelectField
          required
          label="Conta"
          placeholder="Escolha"
          value={account}
          onChange={(event) => setAccount(event.target.value)}
        >
          <option>Caixa</option>
        </SelectField>
      </Form>
      <Button type="submit" form="expense" disabled={!name || !account}>
        Salvar
      </Button>
    </>
  );
}

test('a button that still rests leads to the first field that is missing', async () => {
  const send = vi.fn();
  const user = userEvent.setup(fingers);
  render(<ExpenseForm onSend={send} />);
  const save = screen.getByText('Salvar');
  const name = screen.getByLabelText(/Nome/);
  const account = screen.getByLabelText(/Conta/);

  await user.click(save);
  expect(document.activeElement).toBe(name);
  expect(screen.getByRole('alert').textContent).toBe('Preencha este campo.');
  // Types into whatever has the focus, so this also relies on the press having moved it to the
  // name.
  await user.keyboard('Luz');
  expect(screen.queryByRole('alert')).toBeNull();

  // The name is now "Luz" but the account is still empty, so the button remains disabled and the
  // next missing field is the select.
  await user.click(save);
  expect(document.activeElement).toBe(account);
  expect(screen.getByRole('alert').textContent).toBe('Escolha uma opção.');
  expect(send).not.toHaveBeenCalled();

  await user.selectOptions(account, 'Caixa');
  await user.click(save);
  // Counts all three presses: the first two sent nothing.
  expect(send).toHaveBeenCalledTimes(1);
});
