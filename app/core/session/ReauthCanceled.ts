/** The user did not want to confirm the password. Callers pass over it in silence. */
export class ReauthCanceled extends Error {
  override name = 'ReauthCanceled';

  constructor() {
    super('Confirmação de senha cancelada.');
  }
}
