import { financeAccountEndpoints } from './accountEndpoints.ts';
import { cashEndpoints } from './cash/endpoints.ts';
import { financeCategoryEndpoints } from './categoryEndpoints.ts';
import { financeEntryEndpoints } from './entryEndpoints.ts';
import { goalEndpoints } from './goals/endpoints.ts';
import { recurrenceEndpoints } from './recurrences/endpoints.ts';
import { financeReportEndpoints } from './reports/endpoints.ts';
import { statementEndpoints } from './statements/endpoints.ts';
import { financeTransferEndpoints } from './transferEndpoints.ts';

export const financeEndpoints = [
  ...financeAccountEndpoints,
  ...cashEndpoints,
  ...financeCategoryEndpoints,
  ...financeEntryEndpoints,
  ...financeReportEndpoints,
  ...recurrenceEndpoints,
  ...goalEndpoints,
  ...statementEndpoints,
  ...financeTransferEndpoints,
];
