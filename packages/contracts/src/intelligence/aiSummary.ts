export const recommendationAreaLabels = {
  estoque: 'Estoque',
  vendas: 'Vendas',
  precos: 'Preços',
  vitrine: 'Vitrine e catálogo',
  compras: 'Compras',
  financeiro: 'Finanças',
} as const;

type RecommendationArea = keyof typeof recommendationAreaLabels;

/** What the assistant makes of the shop's figures. */
export interface AiSummary {
  available: boolean;
  /** Why it can't be asked now. */
  message?: string | null;
  /** The last one; null before the first. */
  summary: {
    generatedAt: string;
    periodDays: number;
    recommendations: AiRecommendation[];
  } | null;
}

export interface AiRecommendation {
  /** 1 is urgent, 3 can wait. */
  priority: 1 | 2 | 3;
  area: RecommendationArea;
  title: string;
  why?: string;
  action: string;
}
