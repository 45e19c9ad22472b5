import {
  addMonths,
  type CustomerBirthday,
  placeholderBirthYear,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { bornIn } from './customerList.ts';
import { customers } from './customers.ts';

/** Who has a birthday in a month, this one unless told otherwise, in the order of the days. */
export function birthdaysIn(
  db: Db,
  { storeId, timezone }: { storeId: string; timezone: string },
  wanted?: number,
): CustomerBirthday[] {
  const today = todayInZone(timezone);
  const [thisYear = 0, thisMonth = 0] = today.split('-').map(Number);
  const asked = [{ companyId: storeId, isListed: true }, bornIn(wanted ?? thisMonth)];
  return customers.find(db, asked, { order: 'birthday' }).map(({ id, name, phone, birthDate }) => {
    const [year = 0, , birthDay = 0] = birthDate?.split('-').map(Number) ?? [];
    // Most years have no 29 February: then it is the day before.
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
