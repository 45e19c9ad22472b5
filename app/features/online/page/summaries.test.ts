/*
 * Checks the wording for no links, for a single Instagram account written in three ways, and for
 * other combinations.
 */
import { expect, test } from 'vitest';
import { socialLinksSummary } from './summaries.ts';

/**
 * Each case overrides only the links it fills, and the rest stay null.
 */
const links = { instagram: null, facebook: null, tiktok: null, website: null };

test.each([
  [{}, 'Instagram, Facebook, TikTok e site'],
  [{ instagram: 'lojaflor' }, '@lojaflor no Instagram'],
  [{ instagram: '@lojaflor' }, '@lojaflor no Instagram'],
  [{ instagram: 'https://www.instagram.com/lojaflor/?hl=pt' }, '@lojaflor no Instagram'],
  [{ facebook: 'lojaflor' }, 'Facebook configurado'],
  [{ instagram: 'lojaflor', website: 'flor.example' }, 'Instagram, site configurados'],
])('%j reads "%s"', (filled, text) => {
  expect(socialLinksSummary({ ...links, ...filled })).toBe(text);
});
