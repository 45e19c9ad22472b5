import {
  addMonths,
  type CustomerBirthday,
  placeholderBirthYear,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { bornIn } from './customerList.ts';
import { customers } from './customers.ts';

/** Returns the customers who have their birthday in a month, sorted by day. `wanted` undefined: the current month. */
export function birthdaysInMonth(
  db: Db,
  { storeId, timezone }: { storeId: string; timezone: string },
  wanted?: number,
): CustomerBirthday[] {
  const today = todayInZone(timezone);
  const [thisYear = 0, thisMonth = 0] = today.split('-').map(Number);
  const asked = [{ companyId: storeId, isListed: true }, bornIn(wanted ?? thisMonth)];
  return customers.find(db, asked, { order: 'birthday' }).map(({ id, name, phone, birthDate }) => {
    const [year = 0, , birthDay = 0] = birthDate?.split('-').map(Number) ?? [];
    // In years without 29 February, that birthday is on the 28th.
    const isToday = birthDate !== null && addMonths(birthDate, 12 * (thisYear - year)) === today;
    return {
      id,
      name,
      phone,
      birthDay,
      isToday,
      age: year > placeholderBirthYear ? thisYear - year : null,
    };
  });
}
