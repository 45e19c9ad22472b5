import { storeNameWithNoun } from '@torvi/contracts';
import type { QrLink } from './printQrPage.ts';

/** Returns the content for the device's own share dialog. */
export const catalogShareData = ({ storeName, url }: Pick<QrLink, 'storeName' | 'url'>) => ({
  title: storeName,
  text: `Conheça o catálogo da ${storeNameWithNoun(storeName)}!`,
  url,
});
