/*
 * Holds the texts shown with the income statement lines when a category is assigned. The
 * descriptions are typed by group, so a new group without a text fails to compile. The choice
 * outside the statement isn't a group, which is why its label and description are separate
 * constants.
 */
import type { DreGroup } from '@torvi/contracts';

/** Explanations of what belongs in each line of the income statement (DRE). */
export const dreGroupDescriptions: Readonly<Record<DreGroup, string>> = {
  gross_revenue: 'Venda de mercadoria ou serviço fora do PDV. Soma na receita bruta.',
  deductions: 'Impostos sobre o faturamento (Simples, DAS). Saem da receita antes do lucro.',
  cogs: 'Calculado pelo custo das peças vendidas.',
  variable_expenses: 'Gastos que crescem com as vendas: embalagens, comissões, frete pago.',
  personnel: 'Salários, pró-labore, encargos e benefícios.',
  occupancy: 'Aluguel, condomínio, água, luz e internet.',
  administrative: 'Contador, sistemas, material de escritório e outras despesas da operação.',
  marketing: 'Anúncios, influenciadores, fotos e brindes.',
  financial: 'Juros, rendimentos e tarifas do banco.',
  investments: 'Equipamentos e reformas: saem do caixa, mas ficam fora do lucro.',
  other: 'Entradas e saídas eventuais, fora da operação da loja.',
};

/** Label for categories that don't count in the income statement. */
export const outsideResultLabel = 'Fora do resultado';
/**
 * Shown under that label as the last option of the picker.
 */
export const outsideResultDescription =
  'Compras para estoque, aportes e retiradas de sócio. Mexem no caixa, mas não são receita nem despesa.';
