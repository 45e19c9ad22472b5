/*
 * Validates the percentages and modes used for pricing, and reads them back from storage with gaps
 * filled. Each percentage runs from 0 to its entry in `pricingLimits`, which is exported apart
 * from the schema so that other code can use the same bounds.
 */
import * as v from 'valibot';
import { priceRoundingModes } from '../pricing/rounding.ts';
import { marginModes } from '../pricing/suggestion.ts';
import { choice, numberFrom, withDefault } from '../schema/pieces.ts';
import { parseSettingsSection } from './parseSettingsSection.ts';

/** Highest percentage that each field accepts. */
export const pricingLimits = {
  taxPercent: 60,
  cardFeePercent: 20,
  commissionPercent: 50,
  otherPercent: 50,
  targetMarginPercent: 90,
} as const;

/**
 * A stored value above its limit isn't clamped. The parser removes it and the default takes over:
 * a target margin of 95 becomes 40, not 90.
 */
export const pricingSettingsSchema = v.object({
  taxPercent: withDefault(numberFrom(0, pricingLimits.taxPercent), 0),
  cardFeePercent: withDefault(numberFrom(0, pricingLimits.cardFeePercent), 0),
  commissionPercent: withDefault(numberFrom(0, pricingLimits.commissionPercent), 0),
  otherPercent: withDefault(numberFrom(0, pricingLimits.otherPercent), 0),
  targetMarginPercent: withDefault(numberFrom(0, pricingLimits.targetMarginPercent), 40),
  marginMode: withDefault(choice(marginModes), 'sale'),
  rounding: withDefault(choice(priceRoundingModes), 'x90'),
});
export type PricingSettings = v.InferOutput<typeof pricingSettingsSchema>;

export function parsePricingSettings(stored: unknown): PricingSettings {
  return parseSettingsSection(pricingSettingsSchema, stored);
}
