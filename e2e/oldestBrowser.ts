import tables, { type Identifier, type SupportBlock } from '@mdn/browser-compat-data/forLegacyNode';
import type { Page } from '@playwright/test';
import { oldestBrowsers } from '../tools/oldestBrowsers.ts';

/** Removes all browser features that one of the oldest supported browsers doesn't have. The app starts after that. */
export async function makeOldest(page: Page) {
  const { Window: globals = {}, ...interfaces } = tables.api;
  const builtins = tables.javascript?.['builtins'] ?? {};
  await page.addInitScript(
    (paths) => {
      for (const [name = '', ...owners] of paths) {
        const owner = owners.reduceRight((outer, key) => Object(outer)[key], Object(globalThis));
        const own = name.replace('_static', '');
        Reflect.deleteProperty(Object(owner), own);
        // For a static method such as `Response.json`, the method with the same name on the prototype must stay.
        if (own === name) Reflect.deleteProperty(Object(owner?.prototype), name);
      }
    },
    [globals, interfaces, builtins].flatMap((group) => missingIn(group)),
  );
}

/** Returns the paths of missing features, last name first: "size", "URLSearchParams". */
function missingIn({ __compat: compat, ...members }: Identifier, path: string[] = []): string[][] {
  // The members of a missing feature are skipped, since they disappear with it.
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

/** Parses a version number. NaN for features without a version, or only in a preview. */
const versionOf = (text: string | false = false) => Number.parseFloat(`${text}`.replace('≤', ''));
