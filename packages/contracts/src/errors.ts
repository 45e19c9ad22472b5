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
