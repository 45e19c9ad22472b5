/*
 * Joins the separate sections into one set of company settings. `settingsSections` maps each
 * section name to its schema, and the name and result types are derived from it. Saved data goes
 * through `readSettings`, which yields complete settings, while edits are checked with
 * `settingsChanges`, which leaves absent fields out. A new section needs an entry in all three;
 * the compiler reports one missing from `readSettings`, but not one missing from
 * `settingsChanges`.
 */
import * as v from 'valibot';
import { defaultTimeZone } from '../dates/days.ts';
import {
  choice,
  flag,
  integerFrom,
  maxAmountLabelLength,
  maxRemarkLength,
  numberFrom,
  text,
  withDefault,
} from '../schema/pieces.ts';
import { deliverySettingsSchema } from './deliverySettings.ts';
import { parseSettingsSection } from './parseSettingsSection.ts';
import { paymentSettingsSchema } from './paymentSettings.ts';
import { pricingSettingsSchema } from './pricingSettings.ts';

export const dateFormats = ['dd/MM/yyyy', 'yyyy-MM-dd', 'MM/dd/yyyy'] as const;

/** Longest code of a currency, language or time zone. The longest name of a time zone has 32 characters. */
const maxRegionCodeLength = 40;

const generalSettingsSchema = v.object({
  currency: withDefault(text(maxRegionCodeLength), 'BRL'),
  locale: withDefault(text(maxRegionCodeLength), 'pt-BR'),
  timezone: withDefault(text(maxRegionCodeLength), defaultTimeZone),
  dateFormat: withDefault(choice(dateFormats), 'dd/MM/yyyy'),
  hideValuesByDefault: flag(false),
  soundOnNewOrder: flag(true),
});
export type GeneralSettings = v.InferOutput<typeof generalSettingsSchema>;

const paperWidths = ['58mm', '80mm', 'a4'] as const;
export type PaperWidth = (typeof paperWidths)[number];

/**
 * Each `show` flag starts on, whereas `autoPrint` has to be turned on by the store.
 */
const receiptSettingsSchema = v.object({
  paperWidth: withDefault(choice(paperWidths), '80mm'),
  showLogo: flag(true),
  headerText: withDefault(text(maxRemarkLength), ''),
  footerText: withDefault(text(maxRemarkLength), 'Obrigado pela preferência! Volte sempre.'),
  showDocument: flag(true),
  showAddress: flag(true),
  showPhone: flag(true),
  showCustomer: flag(true),
  showSeller: flag(true),
  autoPrint: flag(false),
  copies: withDefault(integerFrom(1, 3), 1),
});
export type ReceiptSettings = v.InferOutput<typeof receiptSettingsSchema>;

/**
 * Event that reduces the stock for a catalogue order: the store confirms the order (`on_confirm`), or the customer
 * sends it (`on_create`).
 */
const catalogStockModes = ['on_confirm', 'on_create'] as const;
const posViews = ['grid', 'list'] as const;

/**
 * The discount limit takes whole percentages only, while commission and surcharge also accept
 * fractions. Those two have a switch beside the percentage, so turning one off doesn't erase its
 * number. Both percentages start at 0, so the switch alone sets no rate.
 */
const salesSettingsSchema = v.object({
  maxDiscountPercent: withDefault(integerFrom(0, 100), 20),
  allowNegativeStock: flag(true),
  requireCustomer: flag(false),
  commissionEnabled: flag(false),
  defaultCommissionPercent: withDefault(numberFrom(0, 100), 0),
  surchargeEnabled: flag(false),
  surchargeLabel: withDefault(text(maxAmountLabelLength), 'Taxa de serviço'),
  surchargePercent: withDefault(numberFrom(0, 100), 0),
  catalogStockMode: withDefault(choice(catalogStockModes), 'on_confirm'),
  requireOpenCashSession: flag(false),
  defaultPosView: withDefault(choice(posViews), 'grid'),
});
export type SalesSettings = v.InferOutput<typeof salesSettingsSchema>;

export const settingsSections = {
  general: generalSettingsSchema,
  receipt: receiptSettingsSchema,
  sales: salesSettingsSchema,
  payment: paymentSettingsSchema,
  pricing: pricingSettingsSchema,
  delivery: deliverySettingsSchema,
} as const;

export type SettingsSection = keyof typeof settingsSections;
/**
 * Uses the output types, so fields with a default are present here even if the saved data lacks
 * them.
 */
export type CompanySettings = {
  [Section in SettingsSection]: v.InferOutput<(typeof settingsSections)[Section]>;
};

/**
 * Checks own properties only. With the `in` operator, inherited names such as `toString` would
 * pass as sections.
 */
export function isSettingsSection(name: string): name is SettingsSection {
  return Object.hasOwn(settingsSections, name);
}

/**
 * Sections as stored, before parsing. Their contents are typed merely as `object`, so read them
 * through `readSettings`.
 */
export type SavedSettings = Partial<Record<SettingsSection, object>>;

/** Returns all sections of the settings, with defaults for fields that are absent or no longer valid. */
export function readSettings(saved: SavedSettings = {}): CompanySettings {
  // Each section is parsed separately, so an invalid value in one can't affect another. An absent
  // section arrives as undefined, which `parseSettingsSection` replaces with an empty object,
  // giving all defaults.
  return {
    general: parseSettingsSection(generalSettingsSchema, saved.general),
    receipt: parseSettingsSection(receiptSettingsSchema, saved.receipt),
    sales: parseSettingsSection(salesSettingsSchema, saved.sales),
    payment: parseSettingsSection(paymentSettingsSchema, saved.payment),
    pricing: parseSettingsSection(pricingSettingsSchema, saved.pricing),
    delivery: parseSettingsSection(deliverySettingsSchema, saved.delivery),
  };
}

/** Schemas for changing a section. Absent fields stay unchanged instead of getting their defaults. */
export const settingsChanges = {
  general: v.partial(generalSettingsSchema),
  receipt: v.partial(receiptSettingsSchema),
  sales: v.partial(salesSettingsSchema),
  payment: v.partial(paymentSettingsSchema),
  pricing: v.partial(pricingSettingsSchema),
  delivery: v.partial(deliverySettingsSchema),
} as const;
