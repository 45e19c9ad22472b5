import { appOrigin } from '#core/platform/settings.ts';

/** URL of the app as people type it, without "https://". */
export const appAddress = appOrigin.replace(/^.*?:\/\//, '');
