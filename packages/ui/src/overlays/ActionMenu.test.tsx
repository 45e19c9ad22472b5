// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test } from 'vitest';
import { ActionMenu } from './ActionMenu.tsx';

test('a choice pressed twice while the menu closes happens once', async () => {
  const chosen: string[] = [];
  render(
    <ActionMenu
      label="Mais ações"
      trigger={<button type="button">…</button>}
      items={[{ label: 'Duplicar', onSelect: () => chosen.push('Duplicar') }]}
    />,
  );
  for (const times of [1, 2]) {
    await userEvent.click(screen.getByRole('button'));
    const entry = await screen.findByRole('menuitem', { name: 'Duplicar' });
    act(() => {
      entry.click();
      entry.click();
    });
    expect(chosen).toHaveLength(times);
  }
});
