// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { late } from './late.tsx';

const Greeting = () => 'Olá';

test('a placeholder stands in for code on its way, which is fetched anew after a failure', async () => {
  let attempts = 0;
  const Late = late(async () => {
    attempts += 1;
    if (attempts === 1) throw new Error('Sem conexão');
    return Greeting;
  }, 'Um momento');
  await expect(Late.load()).rejects.toThrow('Sem conexão');

  render(<Late />);
  expect(screen.queryByText('Um momento')).not.toBeNull();
  expect(await screen.findByText('Olá')).not.toBeNull();
  expect(attempts).toBe(2);
});
