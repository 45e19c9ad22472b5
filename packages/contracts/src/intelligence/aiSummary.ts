export const recommendationAreaLabels = {
  estoque: 'Estoque',
  vendas: 'Vendas',
  precos: 'Preços',
  vitrine: 'Vitrine e catálogo',
  compras: 'Compras',
  financeiro: 'Finanças',
} as const;

type RecommendationArea = keyof typeof recommendationAreaLabels;

/** Recommendations that the AI assistant derives from the store's figures. */
export interface AiSummary {
  available: boolean;
  /** Explanation in Portuguese why the assistant isn't available. */
  message?: string | null;
  /** Latest recommendations. Null: the store has none yet. */
  summary: {
    generatedAt: string;
    periodDays: number;
    recommendations: AiRecommendation[];
  } | null;
}

export interface AiRecommendation {
  /** Urgency, from 1 (urgent) to 3 (can wait). */
  priority: 1 | 2 | 3;
  area: RecommendationArea;
  title: string;
  why?: string;
  action: string;
}
