/*
 * Holds the fixed team and customer names of the demo store as plain data, without saving
 * anything.
 */
import type { Role } from '@torvi/contracts';

interface DemoMember {
  name: string;
  email: string;
  /**
   * An entry with the role `custom` doesn't compile.
   */
  role: Exclude<Role, 'custom'>;
  maxDiscountPercent?: number;
}

/**
 * The email addresses use a top-level domain reserved for examples, so they can't belong to a real
 * mailbox.
 */
export const demoTeam: readonly DemoMember[] = [
  { name: 'Helena Prado', email: 'dona@loja.example', role: 'owner' },
  { name: 'Marcos Tavares', email: 'gerente@loja.example', role: 'manager' },
  { name: 'Bia Nogueira', email: 'vendas@loja.example', role: 'seller', maxDiscountPercent: 10 },
  { name: 'Caio Ramos', email: 'caio@loja.example', role: 'seller' },
];

/**
 * Seven rows of five make 35 names, which fits the highest customer index, 34, in
 * sitePurchases.ts.
 */
export const demoCustomers: readonly string[] = [
  ...['Ana Beatriz Lopes', 'Antônio Meireles', 'Bruna Sá', 'Camila Duarte', 'Carla Menezes'],
  ...['Célia Barros', 'Daniela Pires', 'Débora Lins', 'Eduardo Vaz', 'Elaine Cunha'],
  ...['Fábio Teles', 'Fernanda Rocha', 'Gabriela Motta', 'Gustavo Pinho', 'Íris Campos'],
  ...['Isabela Freire', 'Joana Matos', 'João Pedro Leal', 'Júlia Sampaio', 'Karina Bastos'],
  ...['Larissa Neves', 'Letícia Amorim', 'Lúcia Ferraz', 'Mariana Couto', 'Maurício Salles'],
  ...['Natália Braga', 'Patrícia Falcão', 'Priscila Dantas', 'Rafael Bueno', 'Renata Xavier'],
  ...['Sabrina Góes', 'Simone Peixoto', 'Tatiane Moura', 'Thiago Rezende', 'Vanessa Klein'],
];
