import type { NewTeamInvite } from '@torvi/contracts';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { demoPassword } from '../demo/demoShop.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
const count = 20;

const photo = await sharp({
  create: { width: 1_500, height: 1_500, channels: 3, background: 'red' },
})
  .jpeg()
  .toBuffer();

function uploadPhoto(call: Device) {
  const form = new FormData();
  form.append('file', new File([new Uint8Array(photo)], 'foto.jpg'));
  return call('POST /uploads/images', form);
}

/** Returns a function that accepts an invitation of a new store. It succeeds only the first time. */
async function inviteToNewShop() {
  const owner = await shop.newShop();
  const invitation = { email: 'nova@loja.example', role: 'seller', permissions: [] };
  const { inviteUrl } = (await owner<NewTeamInvite>('POST /team/invites', invitation)).body;
  const token = inviteUrl.split('/').at(-1);
  return () =>
    shop.device()('POST /auth/invites/accept', { token, name: 'Nova', password: 'comprida' });
}

test.each([
  {
    what: 'photos',
    async prepare() {
      const [busy, other] = [await shop.newShop(), await shop.signedIn()];
      return { many: () => uploadPhoto(busy), one: () => uploadPhoto(other) };
    },
  },
  {
    what: 'new passwords',
    async prepare() {
      const account = { email: 'dona@loja.example', password: demoPassword() };
      const one = () => shop.device()('POST /auth/login', account);
      return { many: await inviteToNewShop(), one };
    },
  },
])('many $what of one store do not delay another store', async ({ prepare }) => {
  const { many, one } = await prepare();
  let answered = 0;
  const requests = Array.from({ length: count }, () => many().then(() => answered++));
  await Promise.race(requests);
  expect((await one()).status).toBe(200);
  expect(answered).toBeLessThan(count / 2);
  await Promise.all(requests);
});
