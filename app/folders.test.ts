import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

/**
 * Returns which folders of `app/core` or `app/features` each of the folders there imports from. The inner map names one
 * importing file for each.
 */
function usedFolders(parent: string): Map<string, Map<string, string>> {
  const uses = new Map<string, Map<string, string>>();
  const root = new URL(`${parent}/`, import.meta.url);
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' });
  for (const name of files.filter((path) => /[\\/].+\.tsx?$/.test(path))) {
    const file = new URL(name.replaceAll('\\', '/'), root);
    const folderOf = ({ href }: URL) => href.slice(root.href.length).split('/', 1)[0]!;
    const used = uses.get(folderOf(file)) ?? new Map<string, string>();
    uses.set(folderOf(file), used);
    for (const [, alias, path = ''] of readFileSync(file, 'utf8').matchAll(/'(#?)([\w./]+)'/g)) {
      const other = new URL(path, alias ? import.meta.url : file);
      const isInside = /\.tsx?$/.test(path) && other.href.startsWith(root.href);
      if (isInside && folderOf(other) !== folderOf(file)) used.set(folderOf(other), name);
    }
  }
  return uses;
}

test.each([
  ['features', 'Move what these files take from other areas to app/core.'],
  ['core', 'Move what these files take from other folders to one that needs neither of them.'],
])('no two folders of app/%s need each other, not even by way of a third', (parent, advice) => {
  const uses = usedFolders(parent);
  const wayBack = (from: string, to: string, seen = new Set<string>()): string[] | undefined => {
    for (const [next, file] of uses.get(from) ?? []) {
      if (next === to) return [file];
      if (seen.has(next)) continue;
      const rest = wayBack(next, to, seen.add(next));
      if (rest) return [file, ...rest];
    }
    return undefined;
  };

  expect([...uses.values()].some((used) => used.size > 0)).toBe(true);
  const circles = [...uses.keys()].flatMap((folder) => wayBack(folder, folder) ?? []);

  expect(circles, advice).toEqual([]);
});
