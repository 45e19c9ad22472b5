// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { SupportContact } from './SupportContact.tsx';

vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { name: 'Maré & Cia' } }),
}));

afterEach(cleanup);

test('both channels tell support which store asks', () => {
  render(<SupportContact email="ajuda@torvi.example" whatsapp="(11) 98765-4321" />);
  const whatsapp = new URL(screen.getByRole<HTMLAnchorElement>('link', { name: /WhatsApp/ }).href);
  expect(whatsapp.pathname).toBe('/5511987654321');
  expect(whatsapp.searchParams.get('text')).toBe(
    'Olá! Preciso de ajuda com o Torvi. Minha loja: Maré & Cia.',
  );
  expect(screen.getByRole('link', { name: 'ajuda@torvi.example' }).getAttribute('href')).toBe(
    'mailto:ajuda@torvi.example?subject=Ajuda%3A%20Mar%C3%A9%20%26%20Cia',
  );
});
