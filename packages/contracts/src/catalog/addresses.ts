import * as v from 'valibot';
import { maxSlugLength } from '../format/text.ts';
import { trimmedText } from '../schema/pieces.ts';

/** The store's own part of the catalogue's address. */
export const slugField = v.pipe(
  v.string(),
  v.trim(),
  v.toLowerCase(),
  v.minLength(3, 'Mínimo de 3 caracteres'),
  v.maxLength(maxSlugLength),
  v.regex(/^[a-z0-9][a-z0-9-]*[a-z0-9]$/, 'Use letras minúsculas, números e hífen'),
);

export const slugQuerySchema = v.object({ slug: trimmedText(100) });

/** Whether the catalogue can have an address. */
export interface SlugAvailability {
  available: boolean;
  /** As it was asked for. */
  slug: string;
  message?: string;
  /** One that is free. */
  suggestion?: string;
}

/** "loja.exemplo.com.br": parts of letters and digits with single hyphens between them. */
export const CUSTOM_DOMAIN_PATTERN = /^(?=.{4,253}$)([a-z0-9](-?[a-z0-9])*\.)+[a-z]{2,}$/i;

/** Whether a domain of the store leads to its catalogue, and what to do when it doesn't. */
export interface CustomDomainCheck {
  verified: boolean;
  verifiedAt?: string;
  message: string;
  instructions: string[];
  /** What the CNAME record of the domain has to name. */
  target: string;
  /** For the A record of a domain without "www". */
  publicIp: string | null;
  /** The records that the domain has today. */
  found: { cname: string[]; a: string[] };
}
