/*
 * Folds the permissions of a role behind a button. It holds no state: the parent decides whether
 * the list is open and receives each new selection. The picker is mounted only while open, but its
 * container always exists, so that `aria-controls` refers to a real element.
 */
import type { PermissionKey } from '@torvi/contracts';
import { Button, cx } from '@torvi/ui';
import { useId } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import { PermissionPicker } from '../shared/PermissionPicker.tsx';

interface PermissionsOfRoleProps {
  isOpen: boolean;
  onToggle: () => void;
  /**
   * Changes only the button's label. The permissions can be edited for a preset role as well.
   */
  isCustom: boolean;
  value: readonly PermissionKey[];
  /**
   * Permissions that the signed-in user holds and may therefore pass on.
   */
  givable: readonly PermissionKey[];
  onChange: (permissions: PermissionKey[]) => void;
}

/** Shows a button that opens the list of the role's permissions, where they can also be changed. */
export function PermissionsOfRole({
  isOpen,
  onToggle,
  isCustom,
  ...picker
}: PermissionsOfRoleProps) {
  const id = useId();
  return (
    <>
      <Button
        variant="ghost"
        block
        className="justify-between px-3.5"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={onToggle}
        rightIcon={
          <CaretDown className={cx('transition-transform duration-base', isOpen && 'rotate-180')} />
        }
      >
        {isCustom ? 'Escolher as permissões' : 'Ver o que este papel pode fazer'}
      </Button>
      <div id={id} hidden={!isOpen} className="pt-2">
        {isOpen && <PermissionPicker {...picker} />}
      </div>
    </>
  );
}
