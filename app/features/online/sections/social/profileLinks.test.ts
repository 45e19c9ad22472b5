/*
 * Checks which URL a profile field's text leads to, from plain names and pasted links to texts
 * that name no profile.
 */
import { expect, test } from 'vitest';
import { profileLinks } from './profileLinks.ts';

// `as const` keeps the network names as literal types, so that they can index `profileLinks`. The
// rows cover spaces, capitals, query strings and a link without a handle, which gives null.
test.each([
  ['instagram', 'lojaflor', 'https://instagram.com/lojaflor'],
  ['instagram', ' @lojaflor ', 'https://instagram.com/lojaflor'],
  ['instagram', 'HTTPS://www.Instagram.com/lojaflor/?igsh=abc', 'https://instagram.com/lojaflor'],
  ['instagram', 'instagram.com/', null],
  ['facebook', 'lojaflor', 'https://facebook.com/lojaflor'],
  ['facebook', '@lojaflor', 'https://facebook.com/lojaflor'],
  ['facebook', 'm.facebook.com/lojaflor', 'https://m.facebook.com/lojaflor'],
  ['facebook', 'http://fb.example/lojaflor', 'http://fb.example/lojaflor'],
  ['tiktok', 'lojaflor', 'https://www.tiktok.com/@lojaflor'],
  ['tiktok', 'www.tiktok.com/@lojaflor?lang=pt', 'https://www.tiktok.com/@lojaflor'],
  ['website', 'lojaflor.example', 'https://lojaflor.example'],
  ['website', 'http://lojaflor.example', 'http://lojaflor.example'],
  ['website', '  ', null],
] as const)('%s: "%s" leads to %s', (network, text, link) => {
  expect(profileLinks[network](text)).toBe(link);
});
