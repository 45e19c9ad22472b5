import { financeAccountEndpoints } from './accountEndpoints.ts';
import { financeCategoryEndpoints } from './categoryEndpoints.ts';
import { financeEntryEndpoints } from './entryEndpoints.ts';
import { financeTransferEndpoints } from './transferEndpoints.ts';

export const financeEndpoints = [
  ...financeAccountEndpoints,
  ...financeCategoryEndpoints,
  ...financeEntryEndpoints,
  ...financeTransferEndpoints,
];
