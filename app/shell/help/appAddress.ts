import { appOrigin } from '#core/platform/settings.ts';

/** The app's address as people type it. */
export const appAddress = appOrigin.replace(/^.*?:\/\//, '');
