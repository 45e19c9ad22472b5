import {
  check,
  formatStoreAddress,
  isSettingsSection,
  isStoreAddress,
  isTimeZone,
  maxRemarkLength,
  onboardingSchema,
  readSettings,
  settingsChanges,
  storeProfileChangeSchema,
  truncate,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { putPicture } from '../media/endpoints.ts';
import { keepMedia } from '../media/media.ts';
import { readPicture } from '../media/readPicture.ts';
import { endpoint, uploadEndpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { changeStore, currentStore } from './currentStore.ts';
import { paymentMethodsToSave } from './paymentMethods.ts';
import { companyOf, type StoredStore, stores } from './stores.ts';

const access = 'settings.manage';

export const storeEndpoints = [
  endpoint('GET /company', { maxSeen: 1 }, (call) => companyOf(currentStore(call))),

  endpoint('PATCH /company', { access, body: storeProfileChangeSchema }, (call) => {
    const settings = settingsAfterMove(currentStore(call), call.body);
    return changeStore(call, { ...call.body, settings });
  }),

  // The old logo isn't deleted, because receipts that customers have received show it.
  uploadEndpoint('POST /company/logo', { access, read: readPicture }, (call) => {
    const { id, url } = putPicture(call, call.body);
    keepMedia(call.db, [id]);
    changeStore(call, { logoUrl: url });
    return { url };
  }),

  endpoint('PATCH /company/onboarding', { body: onboardingSchema }, (call) => {
    const { dismissCard, completedTour } = call.body;
    const { onboarding } = currentStore(call);
    const dismissed = new Set(onboarding.dismissedCards);
    if (dismissCard) dismissed.add(dismissCard);
    return changeStore(call, {
      onboarding: {
        dismissedCards: [...dismissed],
        completedTour: completedTour ?? onboarding.completedTour,
      },
    }).onboarding;
  }),

  endpoint('PATCH /company/settings/:section', { access }, (call) => {
    const section = call.params['section'] ?? '';
    if (!isSettingsSection(section)) throw refuse.notFound();

    const checked = check(settingsChanges[section], call.body ?? {});
    if (!checked.ok) throw refuse.fields(checked.fields);

    const store = currentStore(call);
    const sections = {
      get: (db: Db, id: string) => readSettings(stores.get(db, id)?.settings ?? {})[section],
    };
    call.subject = {
      records: sections,
      before: { ...sections.get(call.db, store.id), id: store.id },
    };
    call.auditAction = `settings.${section}_updated`;
    const { value } = checked;
    const settingsWith = (changes: object) => ({
      ...store.settings,
      [section]: { ...store.settings[section], ...changes },
    });
    if ('methods' in value && value.methods) {
      const { methods, formerMethods } = paymentMethodsToSave(call.db, store, value.methods);
      return changeStore(call, { settings: settingsWith({ ...value, methods }), formerMethods });
    }
    const settings = settingsWith(value);
    // The time zone is saved twice: in the settings, and in the store's field `timezone`, which date calculations use.
    const timezone = 'timezone' in value ? value.timezone : undefined;
    if (timezone === undefined) return changeStore(call, { settings });
    if (!isTimeZone(timezone)) throw refuse.fields({ timezone: 'Fuso horário desconhecido' });
    return changeStore(call, { settings, timezone });
  }),
];

/**
 * Returns the store's settings after a change of its data. If its old address was also the one for picking up orders,
 * the new one is too.
 */
function settingsAfterMove(store: StoredStore, changes: Parameters<typeof changeStore>[1]) {
  const { settings } = store;
  const { pickup } = readSettings(settings).delivery;
  const address = formatStoreAddress({ ...store, ...changes });
  const hasMoved = address !== null && address !== formatStoreAddress(store);
  if (!hasMoved || !isStoreAddress(pickup.address, store)) return settings;
  const moved = { ...pickup, address: truncate(address, maxRemarkLength) };
  return { ...settings, delivery: { ...settings.delivery, pickup: moved } };
}
