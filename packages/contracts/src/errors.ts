/** The reasons of a failed call that the app reacts to. Others are shown by their message. */
const apiErrorCodes = [
  'INTERNAL',
  'UNAUTHENTICATED',
  'SESSION_EXPIRED',
  'REAUTH_REQUIRED',
  'CONFLICT',
  'RATE_LIMITED',
  'UNPROCESSABLE',
] as const;
export type ApiErrorCode = (typeof apiErrorCodes)[number];

/** The body of every failed answer. */
export interface ApiErrorEnvelope {
  error: {
    code: string;
    /** In Portuguese, shown as it is. */
    message: string;
    /** `fields` holds messages by field path; other members name the records a conflict concerns. */
    details?: ApiErrorDetails;
    requestId?: string;
  };
}

export interface ApiErrorDetails {
  fields?: Record<string, string>;
  [name: string]: unknown;
}
