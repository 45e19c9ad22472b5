import { socialHandle } from '../../shared/socialHandle.ts';

/**
 * Functions that turn the text of a profile field into a URL. The text can be a link or only a name. Null: the text is
 * empty.
 */
export const profileLinks = {
  instagram(text: string) {
    const handle = socialHandle(text, 'instagram');
    return handle ? `https://instagram.com/${handle}` : null;
  },
  facebook(text: string) {
    const page = text.trim();
    if (!page) return null;
    if (/facebook\.com/i.test(page)) return withScheme(page);
    return hasScheme(page) ? page : `https://facebook.com/${page.replace(/^@/, '')}`;
  },
  tiktok(text: string) {
    const handle = socialHandle(text, 'tiktok');
    return handle ? `https://www.tiktok.com/@${handle}` : null;
  },
  website: (text: string) => (text.trim() ? withScheme(text.trim()) : null),
};

const hasScheme = (address: string) => /^https?:\/\//i.test(address);
const withScheme = (address: string) => (hasScheme(address) ? address : `https://${address}`);
