import { storeNameWithNoun } from '@torvi/contracts';
import type { QrLink } from './printQrPage.ts';

/** What the device's own share sheet hands on. */
export const catalogShareData = ({ storeName, url }: Pick<QrLink, 'storeName' | 'url'>) => ({
  title: storeName,
  text: `Conheça o catálogo da ${storeNameWithNoun(storeName)}!`,
  url,
});
