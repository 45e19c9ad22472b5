import * as v from 'valibot';
import {
  choice,
  emailField,
  integerFrom,
  numberFrom,
  permissionKeyField,
} from '../schema/pieces.ts';
import { assignableRoles } from './roles.ts';

const permissionsField = v.pipe(v.array(permissionKeyField), v.maxLength(50));

export const teamInviteSchema = v.object({
  email: emailField,
  role: choice(assignableRoles),
  /** Permissions for the role `custom`. The other roles have fixed ones. */
  permissions: v.optional(permissionsField),
  maxDiscountPercent: v.nullish(integerFrom(0, 100), null),
});
export type TeamInviteInput = v.InferInput<typeof teamInviteSchema>;

/** Changes to a member. Absent fields stay as they are. */
export const teamMemberChangeSchema = v.partial(
  v.object({
    role: choice(assignableRoles),
    permissions: permissionsField,
    /** Null: the store's limit applies. A null `commissionPercent` means the store's default commission. */
    maxDiscountPercent: v.nullable(integerFrom(0, 100)),
    commissionPercent: v.nullable(numberFrom(0, 100)),
    status: choice(['active', 'disabled']),
  }),
);
export type TeamMemberChange = v.InferInput<typeof teamMemberChangeSchema>;
