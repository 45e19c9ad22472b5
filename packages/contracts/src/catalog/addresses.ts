import * as v from 'valibot';
import { maxSlugLength } from '../format/text.ts';
import { trimmedText } from '../schema/pieces.ts';

/** Last segment of the catalogue's URL, which the store chooses. */
export const slugField = v.pipe(
  v.string(),
  v.trim(),
  v.toLowerCase(),
  v.minLength(3, 'Mínimo de 3 caracteres'),
  v.maxLength(maxSlugLength),
  v.regex(/^[a-z0-9][a-z0-9-]*[a-z0-9]$/, 'Use letras minúsculas, números e hífen'),
);

export const slugQuerySchema = v.object({ slug: trimmedText(100) });

export interface SlugAvailability {
  available: boolean;
  slug: string;
  message?: string;
  /** Similar slug that is still free. */
  suggestion?: string;
}

/** Matches domain names such as "loja.exemplo.com.br". */
export const CUSTOM_DOMAIN_PATTERN = /^(?=.{4,253}$)([a-z0-9](-?[a-z0-9])*\.)+[a-z]{2,}$/i;

/** Result of checking whether the store's own domain leads to its catalogue, with instructions if it doesn't. */
export interface CustomDomainCheck {
  verified: boolean;
  verifiedAt?: string;
  message: string;
  instructions: string[];
  /** Host name that must be entered in the domain's CNAME record. */
  target: string;
  /** IP address for the domain's A record, needed when the domain has no "www". */
  publicIp: string | null;
  /** DNS records that the domain has now. */
  found: { cname: string[]; a: string[] };
}
