import { isMonth, monthlyGoalSchema } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { endpoint } from '../../server/endpoint.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { goalId, goalRecord, goals, monthlyGoal } from './goals.ts';

const access = 'finance.view';

export const goalEndpoints = [
  endpoint('GET /finance/goals', { access, maxSeen: 1 }, ({ db, storeId }) =>
    goals.find(db, { companyId: storeId }, { order: 'month' }).map(goalRecord),
  ),

  endpoint('GET /finance/goals/:month', { access }, (call) =>
    monthlyGoal(call.db, currentStore(call), monthAsked(call)),
  ),

  endpoint(
    'PUT /finance/goals/:month',
    { access: 'finance.manage', body: monthlyGoalSchema },
    (call) => {
      const { db, storeId: companyId, body } = call;
      const month = monthAsked(call);
      const id = goalId(companyId, month);
      const records = { get: () => goals.get(db, id) ?? { id, month } };
      call.subject = { records, before: records.get() };
      if (Object.values(body).every((target) => target === null)) {
        call.auditAction = 'finance_goal.deleted';
        goals.remove(db, id);
      } else {
        goals.put(db, { ...body, id, companyId, month });
      }
      return monthlyGoal(db, currentStore(call), month);
    },
  ),
];

function monthAsked(call: Call): string {
  const { month } = call.params;
  if (!isMonth(month)) throw refuse.fields({ month: 'Mês inválido (use AAAA-MM)' });
  return month;
}
