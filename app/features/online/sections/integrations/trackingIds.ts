import {
  type CatalogSettings,
  catalogPatchSchema,
  digitsOnly,
  type FieldMessages,
  faultsIn,
} from '@torvi/contracts';

export const trackingIdsOf = ({ metaPixelId, gaMeasurementId }: CatalogSettings) => ({
  metaPixelId: metaPixelId ?? '',
  gaMeasurementId: gaMeasurementId ?? '',
});
export type TrackingIds = ReturnType<typeof trackingIdsOf>;

/** Functions that remove invalid characters from a typed or pasted id. */
export const trackingIdIn: Record<keyof TrackingIds, (text: string) => string> = {
  metaPixelId: (text) => digitsOnly(text).slice(0, 20),
  gaMeasurementId: (text) =>
    text
      .toUpperCase()
      .replace(/[^A-Z0-9-]/g, '')
      .slice(0, 17),
};

const messages: Readonly<Record<string, string>> = {
  metaPixelId: 'O ID do Pixel tem só números (15 ou 16 dígitos).',
  gaMeasurementId: 'Use o formato G-XXXXXXXXXX.',
};

/** Checks the ids by the server's rules, and returns error messages that explain the expected format. */
export const checkTrackingIds = (values: TrackingIds): FieldMessages =>
  Object.fromEntries(
    Object.entries(faultsIn(catalogPatchSchema, values)).map(([name, message]) => [
      name,
      messages[name] ?? message,
    ]),
  );
