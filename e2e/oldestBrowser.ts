import tables, { type Identifier, type SupportBlock } from '@mdn/browser-compat-data/forLegacyNode';
import type { Page } from '@playwright/test';
import { oldestBrowsers } from '../tools/oldestBrowsers.ts';

/** Takes away what any of the oldest browsers lacks, before the app starts. */
export async function makeOldest(page: Page) {
  const { Window: globals = {}, ...interfaces } = tables.api;
  const builtins = tables.javascript?.['builtins'] ?? {};
  await page.addInitScript(
    (paths) => {
      for (const [name = '', ...owners] of paths) {
        const owner = owners.reduceRight((outer, key) => Object(outer)[key], Object(globalThis));
        const own = name.replace('_static', '');
        Reflect.deleteProperty(Object(owner), own);
        // "json_static" of a response leaves its method of that name.
        if (own === name) Reflect.deleteProperty(Object(owner?.prototype), name);
      }
    },
    [globals, interfaces, builtins].flatMap((group) => missingIn(group)),
  );
}

/** Paths that begin with their last name, such as "size", "URLSearchParams". */
function missingIn({ __compat: compat, ...members }: Identifier, path: string[] = []): string[][] {
  // What it holds can't be found once it is gone.
  if (compat && !isEverywhere(compat.support)) return [path];
  return Object.entries(members).flatMap(([name, member]) => missingIn(member, [name, ...path]));
}

const oldest = new Map(Object.entries(oldestBrowsers));

function isEverywhere(support: SupportBlock): boolean {
  return Object.entries(support).every(([browser, statements]) => {
    const version = oldest.get(browser.replace('safari_ios', 'ios').replace('_android', ''));
    if (version === undefined) return true;
    return [statements].flat().some((statement) => {
      const isOther = statement.flags ?? statement.prefix ?? statement.alternative_name;
      const wasRemoved = versionOf(statement.version_removed) <= version;
      return !isOther && !wasRemoved && versionOf(statement.version_added) <= version;
    });
  });
}

/** No number where there is none, or only a preview. */
const versionOf = (text: string | false = false) => Number.parseFloat(`${text}`.replace('≤', ''));
