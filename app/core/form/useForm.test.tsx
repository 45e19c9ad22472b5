// @vitest-environment happy-dom
import { act, render, renderHook } from '@testing-library/react';
import { connectToastOutlet, remountOnOpen } from '@torvi/ui';
import { expect, test, vi } from 'vitest';
import { ApiError, shownOnScreen } from '../api/errors.ts';
import { FormField } from './FormField.tsx';
import { type Form, useForm } from './useForm.ts';

const start = () => ({ name: '', phone: '11987654321', notes: '' });
const check = ({ name, phone }: ReturnType<typeof start>) => ({
  ...(name === '' && { name: 'Informe o nome' }),
  ...(phone.length < 10 && { phone: 'Telefone incompleto' }),
});
const openForm = () => renderHook(() => useForm(start, check)).result;

test('a field tells its fault once it was left, all of them after a try to send', () => {
  const form = openForm();
  const sent: object[] = [];
  act(() => form.current.set({ phone: '11' }));
  expect(form.current.errors).toEqual({});
  act(() => form.current.leave('phone'));
  expect(form.current.errors).toEqual({ phone: 'Telefone incompleto' });

  act(form.current.submit((values) => sent.push(values)));
  expect(Object.keys(form.current.errors)).toEqual(['name', 'phone']);
  expect(sent).toEqual([]);

  act(() => form.current.set({ name: 'Rita', phone: '1133334444' }));
  act(form.current.submit((values) => sent.push(values)));
  expect(sent).toEqual([{ name: 'Rita', phone: '1133334444', notes: '' }]);
});

test('what the server refuses stands at its field until that is changed, and a toast tells the rest', async () => {
  const toasts: string[] = [];
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  const form = openForm();
  const field = () => (
    <FormField form={form.current} name="phone">
      {() => null}
    </FormField>
  );
  const { rerender } = render(field());
  const fields = { phone: 'Já cadastrado', 'notes.0': 'Muito longo', segment: 'Escolha um' };
  const refusal = new ApiError(409, { message: 'Revise', details: { fields } });
  act(() => expect(form.current.refuse(refusal)).toEqual(['phone', 'notes.0']));
  rerender(field());
  await vi.waitFor(() => expect(toasts).toEqual(['Muito longo', 'Escolha um']));

  act(() => form.current.set({ name: 'Rita', notes: 'Sábado' }));
  expect(form.current.errors).toEqual({ phone: 'Já cadastrado' });
  act(() => form.current.set({ phone: '1133334444' }));
  expect(form.current.errors).toEqual({});
});

test.each([true, false])('a refusal is told in the sheet itself while that is open: %s', (open) => {
  let form: Form<ReturnType<typeof start>> | undefined;
  const Sheet = remountOnOpen((_: { open: boolean }) => {
    form = useForm(start);
    return null;
  });
  const { rerender } = render(<Sheet open />);
  rerender(<Sheet open={open} />);
  const refusal = new Error('Já cadastrado');
  act(() => void form?.refuse(refusal, 'name'));
  expect(shownOnScreen.has(refusal)).toBe(open);
});

test('a save sends what was changed, on top of what others have made of a list', () => {
  const saved = { name: 'Tamanhos', notes: '', values: ['P', 'M', 'G'] };
  const form = renderHook(() => useForm(() => saved)).result;
  const requestOf = ({ name, notes, values }: typeof saved) => ({
    name: name.trim(),
    notes: notes.trim() || null,
    values,
  });
  act(() => form.current.set({ name: 'Tamanhos ', notes: 'Verão' }));
  expect(form.current.changes(requestOf)).toEqual({ notes: 'Verão' });

  act(() => form.current.set({ values: ['M', 'G', 'GG'] }));
  const stored = { name: 'Letras', notes: '', values: ['PP', 'P', 'M', 'G'] };
  expect(form.current.changes(requestOf, stored)).toEqual({
    notes: 'Verão',
    values: ['PP', 'M', 'G', 'GG'],
  });
});

test('a fresh reading changes only what the user has left alone', () => {
  const form = openForm();
  act(() => form.current.set({ name: 'Rita' }));
  act(() => form.current.follow({ name: 'Rosa', phone: '1133334444', notes: 'Sábado' }));
  expect(form.current.values).toEqual({ name: 'Rita', phone: '1133334444', notes: 'Sábado' });
  expect(form.current.hasChanges()).toBe(true);
  act(() => form.current.restart(form.current.values));
  expect(form.current.hasChanges()).toBe(false);
});
