import type { ActionMenuEntry } from '@torvi/ui';
import ArrowLineDown from '~icons/ph/arrow-line-down';
import ArrowLineUp from '~icons/ph/arrow-line-up';
import Scales from '~icons/ph/scales';
import type { ManualMovementKind } from './manualMovements.ts';

export function movementMenuItems(onMove: (type: ManualMovementKind) => void): ActionMenuEntry[] {
  return [
    { label: 'Entrada', icon: <ArrowLineDown />, onSelect: () => onMove('entry') },
    { label: 'Saída', icon: <ArrowLineUp />, onSelect: () => onMove('exit') },
    { label: 'Ajustar saldo', icon: <Scales />, onSelect: () => onMove('adjustment') },
  ];
}
