import type { XrayCheck } from '@torvi/contracts';

/** Anything else is as it should be. */
export const isProblem = ({ severity, count }: XrayCheck) => severity !== 'ok' && count > 0;
