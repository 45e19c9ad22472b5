/*
 * Pins down the slug rules by example: how typed text is cleaned, which message a slug gets and
 * where a URL is split.
 */
import { expect, test } from 'vitest';
import { aroundSlug, slugFault, slugFrom } from './slug.ts';

// Hyphens at the ends are kept, so "--loja" gives "-loja", which `slugFault` then refuses.
test.each([
  ['Minha Loja', 'minha-loja'],
  ['Café & Cia_Moda', 'cafe-cia-moda'],
  ['--loja', '-loja'],
  ['flor.do  campo ', 'flor-do-campo-'],
  ['a'.repeat(60), 'a'.repeat(48)],
])('"%s" is typed as "%s"', (typed, slug) => {
  expect(slugFrom(typed)).toBe(slug);
});

test.each([
  ['ab', 'Use pelo menos 3 caracteres.'],
  ['-loja', 'Não comece nem termine o endereço com hífen.'],
  ['loja-', 'Não comece nem termine o endereço com hífen.'],
  ['pedidos', 'Este endereço é reservado pela plataforma. Escolha outro.'],
  ['loja-flor', undefined],
])('"%s" is answered with: %s', (slug, fault) => {
  expect(slugFault(slug)).toBe(fault);
});

// The host contains "loja" too, so a search from the start would split there.
test('the own part of a link is its last one of that name', () => {
  expect(aroundSlug('https://loja.example/loja', 'loja')).toEqual(['https://loja.example/', '']);
  expect(aroundSlug('https://www.flor.example', 'loja')).toBeUndefined();
});
