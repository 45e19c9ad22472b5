import {
  hasAllPermissions,
  type PermissionKey,
  permissionGroups,
  permissionKeys,
} from '@torvi/contracts';
import { Badge, ListGroup, SwitchRow } from '@torvi/ui';

interface PermissionPickerProps {
  value: readonly PermissionKey[];
  /** Permissions that the user may change. The switches of all others are disabled. */
  givable: readonly PermissionKey[];
  onChange: (permissions: PermissionKey[]) => void;
  disabled?: boolean | undefined;
}

export function PermissionPicker({ value, givable, onChange, disabled }: PermissionPickerProps) {
  function give(key: PermissionKey, isGiven: boolean) {
    // Always in the order of `permissionKeys`, so that equal selections compare as equal.
    onChange(permissionKeys.filter((each) => (each === key ? isGiven : value.includes(each))));
  }

  return (
    <div className="grid grid-cols-1 gap-5">
      {!disabled && !hasAllPermissions(givable, permissionKeys) && (
        <p className="text-caption text-ink-3">Você só pode dar permissões que também tem.</p>
      )}
      {permissionGroups.map(({ key, label, permissions }) => {
        const given = permissions.filter((permission) => value.includes(permission.key)).length;
        return (
          <section key={key} aria-label={label}>
            <div className="mb-2 flex items-center justify-between gap-3">
              <h3 className="font-semibold text-ink-3 text-micro uppercase tracking-wider">
                {label}
              </h3>
              <Badge size="sm" tone={given > 0 ? 'primary' : 'neutral'}>
                {given}/{permissions.length}
              </Badge>
            </div>
            <ListGroup inset>
              {permissions.map((permission) => (
                <SwitchRow
                  key={permission.key}
                  title={permission.label}
                  description={permission.description}
                  checked={value.includes(permission.key)}
                  onCheckedChange={(isGiven) => give(permission.key, isGiven)}
                  disabled={disabled || !givable.includes(permission.key)}
                />
              ))}
            </ListGroup>
          </section>
        );
      })}
    </div>
  );
}
