import { Hono } from 'hono';

/** Some addresses of the public postal-code service, in its own words. */
const addresses: Record<string, [street: string, district: string, city: string, state: string]> = {
  '01310100': ['Avenida Paulista', 'Bela Vista', 'São Paulo', 'SP'],
  '04538133': ['Avenida Brigadeiro Faria Lima', 'Itaim Bibi', 'São Paulo', 'SP'],
  '20040020': ['Avenida Rio Branco', 'Centro', 'Rio de Janeiro', 'RJ'],
  '22070900': ['Avenida Atlântica', 'Copacabana', 'Rio de Janeiro', 'RJ'],
  '30130010': ['Avenida Afonso Pena', 'Centro', 'Belo Horizonte', 'MG'],
  // A town with one CEP for all its streets.
  '36940000': ['', '', 'Lajinha', 'MG'],
  '40020000': ['Praça da Sé', 'Centro', 'Salvador', 'BA'],
  '69900062': ['Rua Benjamin Constant', 'Centro', 'Rio Branco', 'AC'],
  '74015010': ['Avenida Goiás', 'Setor Central', 'Goiânia', 'GO'],
  '80010010': ['Rua XV de Novembro', 'Centro', 'Curitiba', 'PR'],
  '90010150': ['Rua dos Andradas', 'Centro Histórico', 'Porto Alegre', 'RS'],
};

export const postalCodes = new Hono().get('/ws/:cep/json/', (c) => {
  const cep = c.req.param('cep');
  if (!/^\d{8}$/.test(cep)) return c.text('Bad Request', 400);
  const address = addresses[cep];
  if (!address) return c.json({ erro: true });
  const [logradouro, bairro, localidade, uf] = address;
  return c.json({ cep, logradouro, complemento: '', bairro, localidade, uf });
});
