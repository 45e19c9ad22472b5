import type { XrayCheck } from '@torvi/contracts';

/** Tells whether a check found anything that needs attention. */
export const isProblem = ({ severity, count }: XrayCheck) => severity !== 'ok' && count > 0;
