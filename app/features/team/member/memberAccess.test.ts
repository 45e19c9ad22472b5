import { rolePresets } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { roleFields } from '../shared/withRole.ts';
import { changeBetween, type MemberAccess } from './memberAccess.ts';

const seller: MemberAccess = {
  role: 'seller',
  permissions: [...rolePresets.seller],
  maxDiscountPercent: 15,
  commissionPercent: null,
};
const fewer = rolePresets.seller.slice(1);

test.each([
  { edit: 'nothing', changes: {}, sent: {} },
  { edit: 'another role', changes: roleFields('manager'), sent: { role: 'manager' } },
  {
    edit: 'the same rights, chosen one by one',
    changes: roleFields('custom'),
    sent: { role: 'custom', permissions: rolePresets.seller },
  },
  {
    edit: 'a right less',
    changes: { role: 'custom', permissions: fewer } as const,
    sent: { role: 'custom', permissions: fewer },
  },
  {
    edit: 'no own limit',
    changes: { maxDiscountPercent: null },
    sent: { maxDiscountPercent: null },
  },
  { edit: 'a commission', changes: { commissionPercent: 2.5 }, sent: { commissionPercent: 2.5 } },
])('$edit', ({ changes, sent }) => {
  expect(changeBetween(seller, { ...seller, ...changes })).toEqual(sent);
});

test('a right that somebody else has taken away since stays away', () => {
  const edited: MemberAccess = {
    ...seller,
    role: 'custom',
    permissions: [...seller.permissions, 'finance.view'],
  };
  expect(changeBetween(seller, edited, { permissions: fewer })).toEqual({
    role: 'custom',
    permissions: [...fewer, 'finance.view'],
  });
});
