import { type Membership, normalizeSearch, sumOf } from '@torvi/contracts';
import {
  canSeeSettingsLink,
  type SettingsLink,
  type SettingsLinkGroup,
  settingsLinkGroups,
} from './settingsLinks.ts';

export interface SettingsSearchHit {
  link: SettingsLink;
  group: SettingsLinkGroup;
  score: number;
}

/** Returns the settings pages that match every word of the query, best match first. */
export function searchSettingsLinks(query: string, membership: Membership): SettingsSearchHit[] {
  const tokens = tokensOf(query);
  if (tokens.length === 0) return [];

  const hits: SettingsSearchHit[] = [];
  for (const group of settingsLinkGroups) {
    for (const link of group.links) {
      const scores = tokens.map((token) => scoreOf(token, link, group));
      if (scores.includes(0) || !canSeeSettingsLink(link, membership)) continue;
      const total = sumOf(scores, Number);
      hits.push({ link, group, score: link.searchOnly ? total - 0.5 : total });
    }
  }
  return hits.sort((a, b) => b.score - a.score);
}

/**
 * Finds the first word of the query that occurs in the title, and returns its position there, to highlight it. Single
 * letters are ignored. Null: there is no such word.
 */
export function findMatch(title: string, query: string): { start: number; end: number } | null {
  const searched = normalizeSearch(title);
  // `normalizeSearch` can change the length of a text. Positions would then be wrong in the original title.
  if (searched.length !== title.length) return null;

  const found = tokensOf(query).find((token) => token.length > 1 && searched.includes(token));
  if (!found) return null;
  const start = searched.indexOf(found);
  return { start, end: start + found.length };
}

function tokensOf(query: string): string[] {
  return normalizeSearch(query).split(' ').filter(Boolean);
}

function scoreOf(token: string, link: SettingsLink, group: SettingsLinkGroup): number {
  const title = normalizeSearch(link.title);
  const keywords = link.keywords.split(', ');
  const startsWord = (text: string) => text.split(' ').some((word) => word.startsWith(token));

  if (startsWord(title)) return 6;
  if (title.includes(token)) return 5;
  if (keywords.includes(token)) return 4;
  if (keywords.some(startsWord)) return 3;
  if (normalizeSearch(group.title).includes(token)) return 2;
  if (normalizeSearch(link.description).includes(token)) return 1;
  return 0;
}
