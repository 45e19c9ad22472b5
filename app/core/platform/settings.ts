/** Settings of the build. In the standard build, app and API have the same origin. */
const settings = import.meta.env;

export const appName = 'Torvi';

/** Origin of the API. Requests go to its path `/api`. */
export const apiOrigin = withoutSlash(settings['VITE_API_ORIGIN']) || location.origin;

/** Public origin of the app, used in help texts and links. */
export const appOrigin = withoutSlash(settings['VITE_APP_ORIGIN']) || location.origin;

/** Public website that visitors of `/` are redirected to. Empty: there is none. */
export const siteOrigin = withoutSlash(settings['VITE_SITE_ORIGIN']);

/** URL of a postal-code service that answers requests to `/ws/{cep}/json/`. */
export const postalCodesUrl =
  withoutSlash(settings['VITE_POSTAL_CODES_URL']) || `${location.origin}/cep`;

/** Page where customers track a parcel sent with the Correios. */
export const correiosTrackingUrl =
  withoutSlash(settings['VITE_CORREIOS_TRACKING_URL']) || 'https://rastreamento.correios.com.br';

function withoutSlash(origin: string | undefined): string {
  return (origin ?? '').replace(/\/$/, '');
}
