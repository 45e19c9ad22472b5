import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

/**
 * Returns which folders of `app/features` each folder imports from. The inner map names one importing file for each.
 */
function usedAreas(): Map<string, Map<string, string>> {
  const uses = new Map<string, Map<string, string>>();
  const folder = new URL('.', import.meta.url);
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  for (const file of files.filter((name) => /[\\/].+\.tsx?$/.test(name))) {
    const area = file.split(/[\\/]/)[0]!;
    const used = uses.get(area) ?? new Map<string, string>();
    uses.set(area, used);
    for (const [, other = ''] of readFileSync(new URL(file, folder), 'utf8').matchAll(
      /'#features\/(\w+)\//g,
    )) {
      if (other !== area) used.set(other, file);
    }
  }
  return uses;
}

test('no two areas need each other, not even by way of a third', () => {
  const uses = usedAreas();
  const wayBack = (from: string, to: string, seen = new Set<string>()): string[] | undefined => {
    for (const [next, file] of uses.get(from) ?? []) {
      if (next === to) return [file];
      if (seen.has(next)) continue;
      const rest = wayBack(next, to, seen.add(next));
      if (rest) return [file, ...rest];
    }
    return undefined;
  };

  expect(uses.size).toBeGreaterThan(1);
  const circles = [...uses.keys()].flatMap((area) => wayBack(area, area) ?? []);

  expect(circles, 'Move what these files take from other areas to app/core.').toEqual([]);
});
