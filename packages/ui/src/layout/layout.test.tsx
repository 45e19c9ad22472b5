// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { ListItem } from '../lists/ListItem.tsx';
import { Collapsible } from './Collapsible.tsx';
import { Stepper } from './Stepper.tsx';

// Queries on `screen` search the whole document, so a component left over from one table row would
// be found in the next.
afterEach(cleanup);

// `chevron` defaults to whether `onClick` is given. The rows cover both defaults, and an explicit
// value that overrides each.
test.each([
  { row: 'a row to press', props: { onClick: () => {} }, isButton: true, hasChevron: true },
  {
    row: 'a row to press that goes nowhere',
    props: { onClick: () => {}, chevron: false },
    isButton: true,
    hasChevron: false,
  },
  {
    row: 'a plain row that asks for it',
    props: { chevron: true },
    isButton: false,
    hasChevron: true,
  },
  { row: 'a plain row', props: {}, isButton: false, hasChevron: false },
])('the chevron of $row', ({ props, isButton, hasChevron }) => {
  const { container } = render(<ListItem title="Cupons" {...props} />);
  expect(screen.queryByRole('button') !== null).toBe(isButton);
  expect(container.querySelector('svg') !== null).toBe(hasChevron);
});

// `current` counts from 0 and may equal the number of steps: with three steps, 3 means that all of
// them are done.
test.each([
  { current: 0, states: ['Novo (etapa atual)', 'Enviado', 'Entregue'] },
  { current: 1, states: ['Novo (concluída)', 'Enviado (etapa atual)', 'Entregue'] },
  { current: 3, states: ['Novo (concluída)', 'Enviado (concluída)', 'Entregue (concluída)'] },
])('steps at position $current', async ({ current, states }) => {
  const onStepClick = vi.fn();
  render(
    <Stepper
      steps={['Novo', { label: 'Enviado' }, 'Entregue']}
      current={current}
      onStepClick={onStepClick}
    />,
  );
  const steps = screen.getAllByRole('listitem');
  // A single leading digit is dropped, so that only the label and the state are compared.
  expect(steps.map((step) => step.textContent?.replace(/^\d/, ''))).toEqual(states);

  // `queryAllByRole` returns an empty list when there are no buttons, where `getAllByRole` would
  // throw.
  for (const step of screen.queryAllByRole('button')) await userEvent.click(step);
  // Only steps before the current one may report a click, each with its own index: `current` 1
  // expects [0], and `current` 0 expects no call at all.
  expect(onStepClick.mock.calls.flat()).toEqual([0, 1, 2].slice(0, current));
});

test('what was typed in a collapsible is still there after closing it', async () => {
  render(
    <Collapsible title="Mais detalhes">
      <input aria-label="Marca" />
    </Collapsible>,
  );
  expect(screen.queryByLabelText('Marca')).toBeNull();
  const head = screen.getByRole('button', { name: 'Mais detalhes', expanded: false });
  await userEvent.click(head);
  await userEvent.type(screen.getByLabelText('Marca'), 'Maré');
  // The second click closes the content and the third opens it again. Had closing discarded the
  // input, the field would now be empty.
  await userEvent.click(head);
  await userEvent.click(head);
  expect(screen.getByLabelText('Marca')).toHaveProperty('value', 'Maré');
});
