/*
 * Checks the team API from end to end: who may invite, change or remove members, and what an
 * invitation still grants after its sender loses rights. Requests go through `Device` functions,
 * one per session, and mostly assert the status and then what the API lists afterwards. A few
 * tests write to the database directly to set up states that they don't reach through requests.
 * The tests share one shop and one counter, so they pick out their own entries by e-mail or id, or
 * compare with a snapshot taken before.
 */
import {
  type AuditEntry,
  type NewTeamInvite,
  type PagedList,
  type PermissionKey,
  type Role,
  rolePresets,
  type SessionRecord,
  type TeamInvite,
  type TeamMember,
  type TeamPerson,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { createLink } from '../accounts/links.ts';
import { members } from '../accounts/members.ts';
import { users, userWithEmail } from '../accounts/users.ts';
import { stores } from '../stores/stores.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
const password = 'uma senha longa';
/**
 * Makes each hired person's address and name unique. A repeated address would be refused as
 * already in the team, and a repeated name as taken by a colleague.
 */
let count = 0;

/** Invites a new member, who accepts on a device of their own. */
async function hire(role: Role, permissions?: readonly PermissionKey[]) {
  const owner = await shop.signedIn();
  // The counter goes up here, but the name below reads it again after further awaits. Hires must
  // therefore run one after the other: two in parallel could both sign up under the later number
  // and clash.
  const email = `pessoa${++count}@loja.example`;
  const invite = await owner<NewTeamInvite>('POST /team/invites', { email, role, permissions });
  // The token is the last segment of the link, and accepting needs only that token, not the whole
  // address.
  const token = invite.body.inviteUrl.split('/').at(-1);
  const call = shop.device();
  await call('POST /auth/invites/accept', { token, name: `Pessoa ${count}`, password });
  // Accepting doesn't tell the id used by `/team/members/:id`, so it is looked up in the owner's
  // list. The check below stops a failed hire here, before a test sends requests with an undefined
  // id.
  const self = (await teamOf(owner)).find((member) => member.email === email);
  if (!self) throw new Error(`${email} did not join`);
  return { call, email, id: self.id };
}

const teamOf = async (call: Device) => (await call<TeamMember[]>('GET /team/members')).body;
const invitesOf = async (call: Device) => (await call<TeamInvite[]>('GET /team/invites')).body;
/**
 * Reads the rights as the server reports them for the session at this moment, so a test sees
 * changes without a new login. A session without a membership counts as having none.
 */
const rightsOf = async (call: Device) =>
  (await call<SessionRecord>('GET /auth/me')).body.membership?.permissions ?? [];

/**
 * The three lists are nested, so a role that may call an address of a narrow list may also call
 * those of the wider ones. `custom` is in none of them, because its rights depend on what was
 * chosen.
 */
const runsStore = ['owner', 'admin'];
const runsShop = [...runsStore, 'manager'];
const sells = [...runsShop, 'seller'];
/**
 * The id `x` and the empty bodies are meant to fail. A permitted role may get any status except
 * 403, so the permission must be checked before the body and the id. Otherwise, a role without the
 * right would get another error and seem to be permitted.
 */
const guarded = {
  'PATCH /company': runsStore,
  'PATCH /company/settings/sales': runsStore,
  'GET /team/members': runsStore,
  'GET /team/invites': runsStore,
  'POST /team/invites': runsStore,
  'PATCH /team/members/x': runsStore,
  'DELETE /team/members/x': runsStore,
  'DELETE /team/invites/x': runsStore,
  'POST /payments/charges/x/refund': runsStore,
  'POST /products': runsShop,
  'DELETE /products/x': runsShop,
  'POST /categories': runsShop,
  'GET /suppliers': runsShop,
  'POST /suppliers': runsShop,
  'DELETE /suppliers/x': runsShop,
  'POST /orders': sells,
  'POST /orders/x/status': sells,
  // For orders that are not completed yet. Returns of completed sales need another permission, which other tests check.
  'POST /orders/x/returns': sells,
  'POST /customers': sells,
  'POST /customers/x/account': sells,
};

test.each(['owner', 'admin', 'manager', 'seller', 'custom'] as const)(
  'the server refuses what is not for the role %s',
  async (role) => {
    // The owner signs in because that role can't be obtained by invitation. The chosen permission
    // counts only for `custom`; it opens none of the listed addresses, so the expected list for
    // that role is empty.
    const call =
      role === 'owner' ? await shop.signedIn() : (await hire(role, ['coupons.manage'])).call;
    const mayCall: string[] = [];
    for (const address of Object.keys(guarded)) {
      const body = address.startsWith('GET') ? undefined : {};
      if ((await call(address, body)).status !== 403) mayCall.push(address);
    }
    // Both lists follow the key order of `guarded`, so they can be compared directly. A seller,
    // for example, must reach exactly the five addresses marked `sells`, and a manager those plus
    // the six of `runsShop`.
    const expected = Object.entries(guarded).filter(([, roles]) => roles.includes(role));
    expect(mayCall).toEqual(expected.map(([address]) => address));
  },
);

test('nobody can raise their own rights, by whatever road', async () => {
  // With `users.manage`, this member may use the team's addresses at all. The refusals below must
  // then come from the finer rules about who is changed and what is given.
  const few: PermissionKey[] = ['users.manage', 'sales.create'];
  const { call, id, email } = await hire('custom', few);
  const admin = await hire('admin');
  const colleague = await hire('seller');
  const all = rolePresets.owner;
  const other = `outro.${email}`;
  // Relies on the team list starting with the owner. Another member in that place would make the
  // last two roads test the wrong person.
  const ownerId = (await teamOf(call))[0]?.id;

  // The roads go from the member's own record to invitations to their own address, also with
  // spaces and capitals, then to greater access for a new address, and finally to a colleague, an
  // administrator and the owner.
  const roads: [string, object?][] = [
    [`PATCH /team/members/${id}`, { role: 'manager' }],
    [`PATCH /team/members/${id}`, { permissions: all }],
    [`PATCH /team/members/${id}`, { maxDiscountPercent: 100 }],
    [`PATCH /team/members/${id}`, { status: 'active' }],
    [`DELETE /team/members/${id}`],
    ['POST /team/invites', { email, role: 'manager' }],
    ['POST /team/invites', { email: ` ${email.toUpperCase()} `, role: 'manager' }],
    ['POST /team/invites', { email: other, role: 'owner' }],
    ['POST /team/invites', { email: other, role: 'admin' }],
    ['POST /team/invites', { email: other, role: 'manager' }],
    ['POST /team/invites', { email: other, role: 'custom', permissions: all }],
    [`PATCH /team/members/${colleague.id}`, { role: 'owner' }],
    [`PATCH /team/members/${colleague.id}`, { role: 'admin' }],
    [`PATCH /team/members/${colleague.id}`, { role: 'manager' }],
    [`PATCH /team/members/${colleague.id}`, { permissions: [...few, 'settings.manage'] }],
    [`PATCH /team/members/${admin.id}`, { status: 'disabled' }],
    [`PATCH /team/members/${admin.id}`, { role: 'seller' }],
    [`DELETE /team/members/${admin.id}`],
    [`PATCH /team/members/${ownerId}`, { role: 'seller' }],
    [`DELETE /team/members/${ownerId}`],
  ];
  const before = await teamOf(call);
  for (const [address, body] of roads) {
    const { status } = await call(address, body);
    // 404 is left out on purpose: a wrong id or address would otherwise pass as a refusal. The
    // second argument names the road that failed, since one loop covers them all.
    expect([403, 409, 422], `${address} ${JSON.stringify(body)}`).toContain(status);
  }
  // A status alone wouldn't reveal a request that was refused after it had already saved
  // something.
  expect(await teamOf(call)).toEqual(before);
  expect((await invitesOf(call)).map((invite) => invite.email)).not.toContain(other);

  // An administrator has all permissions, but only the owner can invite another administrator.
  const invited = await admin.call('POST /team/invites', { email: other, role: 'admin' });
  expect(invited.status).toBe(403);
  // `demandMayManageRole` lets one administrator change another, so this refusal has to come from
  // a separate rule about changing oneself.
  const own = await admin.call(`PATCH /team/members/${admin.id}`, { status: 'disabled' });
  expect(own.status).toBe(403);
});

test('rights that one has can be given, and those of a colleague stay', async () => {
  // Of the three permissions given below, this member has only `stock.manage`. The other two may
  // be sent because the colleague already has them as a seller.
  const { call } = await hire('custom', ['users.manage', 'stock.manage']);
  const colleague = await hire('seller');
  const permissions = ['stock.manage', 'customers.manage', 'sales.create'];
  await call(`PATCH /team/members/${colleague.id}`, { role: 'custom', permissions });
  // The order differs from the request, which began with `stock.manage`: the server returns
  // permissions in an order of its own.
  expect(await rightsOf(colleague.call)).toEqual([
    'sales.create',
    'stock.manage',
    'customers.manage',
  ]);
  await call(`PATCH /team/members/${colleague.id}`, { role: 'seller' });
  expect(await rightsOf(colleague.call)).toEqual([
    'sales.create',
    'stock.manage',
    'customers.manage',
  ]);
});

test('a role has the rights of today, whatever was kept of it', async () => {
  const { db } = shop.api;
  const admin = await hire('admin');
  const stock = await hire('custom', ['users.manage', 'stock.manage']);
  // Typed as a plain `object` because `of.yesterday` is no valid permission key, and the compiler
  // would reject it in a member's record.
  const kept: object = { permissions: ['users.manage', 'of.yesterday'] };
  for (const { id } of [admin, stock]) {
    // `expect.fail()` throws, so a missing member ends the test instead of being saved as a record
    // with nothing but permissions.
    members.put(db, { ...(members.get(db, id) ?? expect.fail()), ...kept });
  }
  // The administrator's rights come from the role, so the saved list has no effect. For `custom`
  // the saved list does count, but the unknown key is dropped and `stock.manage` is gone because
  // the list was replaced.
  expect(await rightsOf(admin.call)).toEqual(rolePresets.admin);
  expect(await rightsOf(stock.call)).toEqual(['users.manage']);
  const invited = { email: 'ontem@loja.example', role: 'custom', permissions: ['users.manage'] };
  expect((await stock.call('POST /team/invites', invited)).status).toBe(200);
});

test('who lost access, or their rights, does not come back through an own invitation', async () => {
  const owner = await shop.signedIn();
  const leaving = await hire('admin');
  const demoted = await hire('admin');
  const keys = ['users.manage', 'settings.manage'];
  // These invitations go to `casa.example`, while hired members have addresses at `loja.example`.
  // The filter below uses this to separate them.
  const invite = (by: Device, name: string, access: object) =>
    by<NewTeamInvite>('POST /team/invites', { email: `${name}@casa.example`, ...access });
  const back = (await invite(leaving.call, 'volta', { role: 'manager' })).body;
  // `settings.manage` is what the demoted member loses below, so this invitation must go. The one
  // for a seller may stay, because the remaining permissions include all those of a seller.
  await invite(demoted.call, 'chaves', { role: 'custom', permissions: keys });
  await invite(demoted.call, 'vendas', { role: 'seller' });

  await owner(`DELETE /team/members/${leaving.id}`);
  await owner(`PATCH /team/members/${demoted.id}`, {
    permissions: ['users.manage', ...rolePresets.seller],
  });
  const open = (await invitesOf(owner)).map(({ email }) => email);
  // Shows that withdrawal goes invitation by invitation for somebody who may still invite, whereas
  // a removed sender loses all of theirs.
  expect(open.filter((email) => email.endsWith('casa.example'))).toEqual(['vendas@casa.example']);
  const token = back.inviteUrl.split('/').at(-1);
  const accepted = await shop.device()('POST /auth/invites/accept', { token, name: 'X', password });
  expect(accepted.status).toBe(422);
});

test('access ends with the next call, and comes back as it was', async () => {
  const owner = await shop.signedIn();
  const { call, id, email } = await hire('custom', ['sales.create', 'coupons.manage']);
  // Values other than the defaults, so that the comparison after reactivation would notice if they
  // were reset.
  await owner(`PATCH /team/members/${id}`, { maxDiscountPercent: 15, commissionPercent: 2.5 });
  const before = (await teamOf(owner)).find((member) => member.id === id);

  await owner(`PATCH /team/members/${id}`, { status: 'disabled' });
  // The same device is used without a new login, so membership must be checked on each request and
  // not only when the session starts.
  expect((await call('GET /company')).status).toBe(403);
  // Inviting isn't a way around a disabled access: `demandNewcomer` refuses it with a conflict and
  // puts the message on the `email` field.
  const again = await owner('POST /team/invites', { email, role: 'admin' });
  expect(again.body.error.details?.fields?.['email']).toContain('Reative o acesso');
  await owner(`PATCH /team/members/${id}`, { status: 'active' });
  expect((await call('GET /company')).status).toBe(200);
  expect(await teamOf(owner)).toContainEqual(before);

  // A removed member who is invited again gets the permissions of the new invitation, not the former ones.
  await owner(`DELETE /team/members/${id}`);
  expect((await call('GET /company')).status).toBe(403);
  expect((await teamOf(owner)).some((member) => member.email === email)).toBe(false);
  // The store's log doesn't show what former members do with their account.
  await shop.device()('POST /auth/login', { email, password: 'adivinhada' });
  // One entry per page gives only the newest. If the failed login had been logged for this store,
  // it would stand here in place of the removal.
  const log = await owner<PagedList<AuditEntry>>('GET /audit?pageSize=1');
  expect(log.body.items).toMatchObject([{ action: 'team.member_removed' }]);
  const { inviteUrl } = (
    await owner<NewTeamInvite>('POST /team/invites', { email, role: 'seller' })
  ).body;
  // No name or password is sent, unlike in `hire`: the account outlived the membership, and this
  // device is still signed in to it.
  await call('POST /auth/invites/accept', { token: inviteUrl.split('/').at(-1) });
  expect((await teamOf(owner)).find((member) => member.email === email)).toMatchObject({
    role: 'seller',
    permissions: rolePresets.seller,
    maxDiscountPercent: null,
    commissionPercent: null,
  });
});

test('filters offer former members too, under the name that the store knew', async () => {
  const owner = await shop.signedIn();
  const { call, id } = await hire('custom', ['stock.manage']);
  const namesOf = async (list: string) =>
    (await owner<TeamPerson[]>(`GET /team/${list}`)).body.map(({ name }) => name);
  // Read right after the hire, while the counter still has this member's number.
  const name = `Pessoa ${count}`;
  expect(await namesOf('people')).toContain(name);
  await owner(`DELETE /team/members/${id}`);
  // The account is renamed only after the removal, so the store must go on showing the name from
  // the time of the membership.
  await call('PATCH /auth/profile', { name: 'Outro Nome' });
  expect(await namesOf('people')).toContain(name);
  expect(await namesOf('sellers')).not.toContain(name);
});

test('nobody fills a mailbox with invitations', async () => {
  const owner = await shop.signedIn();
  const { length: mailed } = shop.api.control.mails;
  const statuses = [];
  for (let sent = 0; sent < 6; sent++) {
    const invite = { email: 'vizinha@casa.example', role: 'seller' };
    statuses.push((await owner('POST /team/invites', invite)).status);
  }
  expect(statuses).toEqual([200, 200, 200, 200, 200, 429]);
  // Five more mails for six requests: the refused one must not send anything.
  expect(shop.api.control.mails).toHaveLength(mailed + 5);
});

test('a new invitation takes the place of the earlier one, and its mail has the link', async () => {
  const owner = await shop.signedIn();
  const email = 'nova@casa.example';
  const invite = async (role: Role) =>
    (await owner<NewTeamInvite>('POST /team/invites', { email, role, maxDiscountPercent: 5 })).body;
  const first = await invite('seller');
  const second = await invite('manager');
  expect(shop.api.control.mails.at(-1)).toMatchObject({ to: email, link: second.inviteUrl });
  // The link is returned only when the invitation is sent. The list doesn't contain it, so it is
  // taken out before comparing.
  const { inviteUrl, ...listed } = second;
  // Comparing with a list of one also proves that the seller's invitation is gone, not merely
  // hidden behind the newer one.
  expect((await invitesOf(owner)).filter((each) => each.email === email)).toEqual([listed]);

  const look = (link: string) => shop.device()(`GET /auth/invites/${link.split('/').at(-1)}`);
  expect((await look(first.inviteUrl)).status).toBe(422);
  expect((await look(inviteUrl)).body).toMatchObject({
    role: 'manager',
    invitedBy: 'Helena Prado',
  });
  expect((await owner(`DELETE /team/invites/${second.id}`)).status).toBe(204);
  expect((await look(inviteUrl)).status).toBe(422);
  expect((await owner(`DELETE /team/invites/${second.id}`)).status).toBe(404);
  // The newest entries come first: the revocation, then the sending of the second invitation. The
  // page size cuts off the first one.
  const log = await owner<PagedList<AuditEntry>>('GET /audit?action=team.&pageSize=2');
  expect(log.body.items).toMatchObject([
    { action: 'team.invite_revoked', summary: email },
    {
      action: 'team.invite_sent',
      summary: email,
      metadata: { role: 'manager', maxDiscountPercent: 5 },
    },
  ]);
});

test('nobody takes the name of a colleague, and the log shows each change of a name', async () => {
  const { db } = shop.api;
  const owner = await shop.signedIn();
  const bia = await shop.signedIn('vendas@loja.example');
  // Returns the error message, or undefined if the change was accepted.
  const rename = async (name: string, phone?: string) =>
    (await bia('PATCH /auth/profile', { name, phone })).body?.error?.message;

  const taken = 'Este nome já é de outra pessoa da equipe. Acrescente algo.';
  // The first three differ from a colleague's name only in accents, capitals, spaces or an
  // invisible character. The last two are refused with the same message though they don't resemble
  // that name.
  const names = ['Caio Ramos', ' CÁIO  ramos', 'Caio\u200b Ramos', 'Sistema (automático)', 'torvi'];
  for (const name of names) expect(await rename(name), name).toBe(taken);
  expect(await rename('Bia Ramos')).toBeUndefined();
  const log = await owner<PagedList<AuditEntry>>('GET /audit?severity=warning&pageSize=1');
  // The entry names the actor as before the change, so the log still shows who did it.
  expect(log.body.items).toMatchObject([
    { summary: 'Bia Nogueira → Bia Ramos', actorName: 'Bia Nogueira' },
  ]);

  // Members may have had the same name before this was refused. They can still save the rest of their profile.
  users.change(db, userWithEmail(db, 'caio@loja.example')?.id ?? '', { name: 'Bia Ramos' });
  expect(await rename('Bia Ramos', '11987654321')).toBeUndefined();

  // Somebody who already has an account joins the team with the same name.
  const email = 'outra@casa.example';
  const newcomer = shop.device();
  const account = { name: 'Bia Ramos', email, password, storeName: 'Loja B', acceptTerms: true };
  await newcomer('POST /auth/signup', account);
  const { inviteUrl } = (
    await owner<NewTeamInvite>('POST /team/invites', { email, role: 'seller' })
  ).body;
  const token = inviteUrl.split('/').at(-1);
  // Without a name in the request, the account's own name applies, and that one is taken. The
  // error is tied to the `name` field so that another can be entered.
  const refused = await newcomer('POST /auth/invites/accept', { token });
  expect(refused.body.error.details?.fields).toEqual({ name: taken });
  // The same token works again, so a refused attempt must not use up the invitation.
  await newcomer('POST /auth/invites/accept', { token, name: 'Bia Ramos Lima' });
  expect((await teamOf(owner)).find((member) => member.email === email)?.name).toBe(
    'Bia Ramos Lima',
  );
});

test('neither support nor another store changes the team', async () => {
  const { db } = shop.api;
  const seller = await hire('seller');
  const { userId = '', companyId = '' } = members.get(db, seller.id) ?? {};
  // Support is let in first, so that the refusals below come from the limits of its session and
  // not from a closed store.
  stores.change(db, companyId, { allowSupportAccess: true });
  const ownerId = userWithEmail(db, 'dona@loja.example')?.id ?? '';
  // The link carries the owner's id. Even so, the session may read the team but not change it.
  const token = createLink(db, 'support', { companyId, userId: ownerId, adminName: 'Suporte' });
  const support = shop.device();
  await support('POST /auth/impersonate', { token });
  expect((await support('GET /team/members')).status).toBe(200);
  const guest = { email: 'suporte@casa.example', role: 'admin' };
  expect((await support('POST /team/invites', guest)).status).toBe(403);
  expect((await support(`PATCH /team/members/${seller.id}`, { role: 'admin' })).status).toBe(403);
  expect((await support(`DELETE /team/members/${seller.id}`)).status).toBe(403);

  const elsewhere = await shop.signedIn();
  const otherStore = stores.all(db).find(({ id }) => id !== companyId);
  await elsewhere('POST /auth/switch-company', { companyId: otherStore?.id });
  // The answer is 404 and not 403, as if the member didn't exist for the other store. Had the
  // switch failed, the owner's request would have reached the seller's own store.
  expect((await elsewhere(`DELETE /team/members/${seller.id}`)).status).toBe(404);
  expect(members.first(db, { userId, companyId })?.isActive).toBe(true);
});
