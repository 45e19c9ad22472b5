/*
 * Accepts a check only if it's both not ok and non-empty.
 */
import type { XrayCheck } from '@torvi/contracts';

export const isProblem = ({ severity, count }: XrayCheck) => severity !== 'ok' && count > 0;
