import * as v from 'valibot';
import { priceRoundingModes } from '../pricing/rounding.ts';
import { marginModes } from '../pricing/suggestion.ts';
import { choice, numberFrom, withDefault } from '../schema/pieces.ts';
import { parseSettingsSection } from './parseSettingsSection.ts';

export const pricingSettingsSchema = v.object({
  taxPercent: withDefault(numberFrom(0, 60), 0),
  cardFeePercent: withDefault(numberFrom(0, 20), 0),
  commissionPercent: withDefault(numberFrom(0, 50), 0),
  otherPercent: withDefault(numberFrom(0, 50), 0),
  targetMarginPercent: withDefault(numberFrom(0, 90), 40),
  marginMode: withDefault(choice(marginModes), 'sale'),
  rounding: withDefault(choice(priceRoundingModes), 'x90'),
});
export type PricingSettings = v.InferOutput<typeof pricingSettingsSchema>;

export function parsePricingSettings(stored: unknown): PricingSettings {
  return parseSettingsSection(pricingSettingsSchema, stored);
}
