import type { CatalogSettings } from '@torvi/contracts';
import type { StoreLook } from './StorePreviewMockup.tsx';

type Painted = Pick<
  CatalogSettings,
  'theme' | 'logoUrl' | 'primaryColor' | 'accentColor' | 'banners'
>;

/** Returns the props for a preview of the store's catalogue. */
export const storeLook = (
  name: string,
  { theme, logoUrl, primaryColor, accentColor, banners }: Painted,
): StoreLook => ({
  theme,
  name,
  logoUrl,
  primary: primaryColor,
  accent: accentColor,
  bannerUrl: banners[0]?.imageUrl ?? null,
});
