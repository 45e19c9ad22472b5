/*
 * Tests the parts of the template that depend on the store: names, tax id, place, contacts and
 * date. Each row changes a few fields of a plain store and names a piece of text that the policy
 * must contain.
 */
import { expect, test } from 'vitest';
import { privacyPolicyTemplate } from './privacyPolicyTemplate.ts';

/**
 * Everything optional is null, so a row shows the effect of just the fields it sets.
 */
const plain = {
  name: 'Loja Flor',
  legalName: null,
  document: null,
  email: null,
  whatsapp: null,
  city: null,
  state: null,
  timezone: 'America/Sao_Paulo',
};
// In the store's time zone, this is still the evening of 5 March.
const day = new Date('2026-03-06T02:00:00Z');

test.each([
  [{}, 'como Loja Flor coleta'],
  [{ name: ' ' }, 'Política de Privacidade: Nossa loja\n'],
  [
    { legalName: ' Flor Modas Ltda ', document: '11222333000181', city: 'Campinas', state: 'SP' },
    'como Flor Modas Ltda, CNPJ/CPF 11.222.333/0001-81 (Campinas/SP) coleta',
  ],
  [{ document: '11222333000181', city: 'Campinas' }, 'como Loja Flor (Campinas) coleta'],
  [{ state: 'SP' }, 'como Loja Flor coleta'],
  [{}, 'os canais de atendimento informados neste catálogo.'],
  [
    { email: 'oi@loja.example', whatsapp: '11988887777' },
    'e-mail oi@loja.example ou WhatsApp (11) 98888-7777.',
  ],
  [{}, 'Última atualização: 05 de março de 2026.'],
])('%# %o reads %s', (store, text) => {
  // The day is passed in, as the date in the text would otherwise change with the clock.
  expect(privacyPolicyTemplate({ ...plain, ...store }, day)).toContain(text);
});
