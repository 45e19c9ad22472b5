import { Hono } from 'hono';
import { knownAddresses } from './places.ts';

/** Simulates the public service that returns addresses by postal code, with its URL and field names. */
export const postalCodes = new Hono().get('/ws/:cep/json/', (c) => {
  const cep = c.req.param('cep');
  if (!/^\d{8}$/.test(cep)) return c.text('Bad Request', 400);
  const address = knownAddresses[cep];
  if (!address) return c.json({ erro: true });
  const { street: logradouro, district: bairro, city: localidade, state: uf } = address;
  return c.json({ cep, logradouro, complemento: '', bairro, localidade, uf });
});
