/** Settings of a build. The standard build serves app and API from one origin. */
const settings = import.meta.env;

export const appName = 'Torvi';

/** Where the remote API lives; requests go to its `/api`. */
export const apiOrigin = withoutSlash(settings['VITE_API_ORIGIN']) || location.origin;

/** The public address of the app, shown in help texts and links. */
export const appOrigin = withoutSlash(settings['VITE_APP_ORIGIN']) || location.origin;

/** The public site that visitors of `/` are sent to; empty when there is none. */
export const siteOrigin = withoutSlash(settings['VITE_SITE_ORIGIN']);

/** The public postal-code service, or whatever answers `/ws/{cep}/json/` in its place. */
export const postalCodesUrl =
  withoutSlash(settings['VITE_POSTAL_CODES_URL']) || `${location.origin}/cep`;

/** Where customers follow a parcel of the post office. */
export const correiosTrackingUrl =
  withoutSlash(settings['VITE_CORREIOS_TRACKING_URL']) || 'https://rastreamento.correios.com.br';

function withoutSlash(origin: string | undefined): string {
  return (origin ?? '').replace(/\/$/, '');
}
