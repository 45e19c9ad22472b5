import { expect, test } from 'vitest';
import { avatarColor } from './Avatar.tsx';

test.each([
  { name: 'abc', colour: '#0b7d57' },
  { name: '', colour: '#6b4eff' },
  // 31 × 0xd83d + 0x61 = 1716164: only the first UTF-16 unit of the emoji counts.
  { name: '😀a', colour: '#b4460c' },
])('"$name" always gets $colour', ({ name, colour }) => {
  expect(avatarColor(name)).toBe(colour);
});
