import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { Store } from './store';

/**
 * Low cost for the password hash function scrypt, so that the development server starts within
 * milliseconds.
 */
const SCRYPT_OPTIONS = { N: 1024, r: 8, p: 1 };

const hash = (password: string, salt: string) => scryptSync(password, salt, 32, SCRYPT_OPTIONS);

const hashWithSalt = (password: string) => {
  const salt = randomBytes(16).toString('base64url');
  return `${salt}$${hash(password, salt).toString('base64url')}`;
};

const matchesHash = (password: string, saltAndHash: string) => {
  const [salt = '', expected = ''] = saltAndHash.split('$');
  return timingSafeEqual(hash(password, salt), Buffer.from(expected, 'base64url'));
};

const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');

const DAY = 24 * 60 * 60 * 1000;

/** Time in milliseconds until a token expires, for each kind of token. */
const TOKEN_LIFETIMES = {
  access: DAY / 24,
  refresh: 90 * DAY,
  reset: DAY,
  invite: 30 * DAY,
  confirm: 30 * DAY,
};
type Purpose = keyof typeof TOKEN_LIFETIMES;

export interface Login {
  ranch: number;
  user: number;
}

interface TokenOwner extends Login {
  session: number;
}

interface StoredToken extends TokenOwner {
  nr: number;
  expires: number;
}

/**
 * Stores the logins, sessions and tokens of all users. Passwords and tokens are stored only as
 * hashes.
 */
export class Accounts {
  private readonly lifetimes: typeof TOKEN_LIFETIMES;

  constructor(
    private readonly store: Store,
    accessLifetime = TOKEN_LIFETIMES.access,
  ) {
    this.lifetimes = { ...TOKEN_LIFETIMES, access: accessLifetime };
  }

  /** Adds a login for a user. If the password is `null`, the user can't sign in yet. */
  addLogin(email: string, password: string | null, { ranch, user }: Login) {
    this.store
      .sql('INSERT INTO logins (email, ranch, user, password) VALUES (?, ?, ?, ?)')
      .run(email.trim(), ranch, user, password === null ? '' : hashWithSalt(password));
  }

  findLogin(email: string) {
    return this.store
      .sql('SELECT ranch, user, password FROM logins WHERE email = ?')
      .get(email.trim()) as (Login & { password: string }) | undefined;
  }

  /** Returns the login with this email address if the password is correct. */
  checkPassword(email: string, password: string) {
    const login = this.findLogin(email);
    return login?.password && matchesHash(password, login.password) ? login : undefined;
  }

  /**
   * Changes the password of a user. Ends all sessions of the user except `session`, and invalidates
   * the links that were mailed to the user.
   */
  setPassword(login: Login, password: string, session?: number) {
    this.store
      .sql('UPDATE logins SET password = ? WHERE ranch = ? AND user = ?')
      .run(hashWithSalt(password), login.ranch, login.user);
    this.endSessions(login, session);
  }

  /**
   * Sets the password of a user. If the user already has this password, nothing changes and all
   * sessions continue.
   */
  ensurePassword(email: string, password: string) {
    const login = this.findLogin(email);
    if (login && !this.checkPassword(email, password)) this.setPassword(login, password);
  }

  /**
   * Changes the email address of a user. Invalidates the links that were mailed to the old address.
   */
  setEmail({ ranch, user }: Login, email: string) {
    this.store
      .sql('UPDATE logins SET email = ? WHERE ranch = ? AND user = ?')
      .run(email.trim(), ranch, user);
    this.store
      .sql(
        `DELETE FROM tokens WHERE ranch = ? AND user = ? AND purpose NOT IN ('access', 'refresh')`,
      )
      .run(ranch, user);
  }

  /**
   * Ends all sessions of a user except `session`. Invalidates the links that were mailed to the
   * user, except links that confirm the email address.
   */
  endSessions({ ranch, user }: Login, session = -1) {
    const otherSessions = 'ranch = ? AND user = ? AND session <> ?';
    this.store
      .sql(`DELETE FROM tokens WHERE ${otherSessions} AND purpose <> 'confirm'`)
      .run(ranch, user, session);
    this.store.sql(`DELETE FROM devices WHERE ${otherSessions}`).run(ranch, user, session);
  }

  /**
   * Invalidates all tokens that a user has for one purpose, such as the tokens of earlier
   * invitations.
   */
  revokeTokens(purpose: Purpose, { ranch, user }: Login) {
    this.store
      .sql('DELETE FROM tokens WHERE ranch = ? AND user = ? AND purpose = ?')
      .run(ranch, user, purpose);
  }

  /** Ends the session that an access token belongs to, even if the token has expired. */
  endSession(accessToken: string) {
    const token = this.findToken('access', accessToken);
    if (!token) return;
    for (const table of ['tokens', 'devices']) {
      this.store.sql(`DELETE FROM ${table} WHERE session = ?`).run(token.session);
    }
  }

  /** Deletes the login of a user. Another user can then sign up with the same email address. */
  removeLogin(login: Login) {
    this.endSessions(login);
    this.store.sql('DELETE FROM logins WHERE ranch = ? AND user = ?').run(login.ranch, login.user);
  }

  issueToken(purpose: Purpose, { ranch, user, session }: TokenOwner) {
    const token = randomBytes(32).toString('base64url');
    this.store
      .sql(
        'INSERT INTO tokens (hash, purpose, session, ranch, user, expires) VALUES (?, ?, ?, ?, ?, ?)',
      )
      .run(hashToken(token), purpose, session, ranch, user, Date.now() + this.lifetimes[purpose]);
    return token;
  }

  openSession(login: Login) {
    const { highest } = this.store.sql('SELECT max(session) AS highest FROM tokens').get() as {
      highest: number | null;
    };
    return this.issueTokenPair({ ...login, session: (highest ?? 0) + 1 });
  }

  /**
   * Returns the user and the session that a token belongs to. Returns `undefined` if the token is
   * unknown or has expired.
   */
  findTokenOwner(purpose: Purpose, token: string): TokenOwner | undefined {
    const storedToken = this.findToken(purpose, token);
    return storedToken && storedToken.expires > Date.now() ? storedToken : undefined;
  }

  /**
   * Returns the user and the session that a token belongs to, and deletes the token, so that it can
   * be used only once.
   */
  redeemToken(purpose: Purpose, token: string) {
    const tokenOwner = this.findTokenOwner(purpose, token);
    if (tokenOwner) this.store.sql('DELETE FROM tokens WHERE hash = ?').run(hashToken(token));
    return tokenOwner;
  }

  /**
   * Returns a new access token and refresh token for an old pair, whose access token may have
   * expired. The old pair stays valid until the app renews the new pair, because the response with
   * the new pair may get lost.
   */
  renewTokens(accessToken: string, refreshToken: string) {
    const access = this.findToken('access', accessToken);
    const refresh = this.findToken('refresh', refreshToken);
    if (
      !access ||
      !refresh ||
      refresh.expires <= Date.now() ||
      access.session !== refresh.session
    ) {
      return undefined;
    }
    this.store
      .sql('DELETE FROM tokens WHERE session = ? AND nr < ?')
      .run(refresh.session, Math.min(access.nr, refresh.nr));
    return this.issueTokenPair(refresh);
  }

  expireAccessTokens() {
    this.store.sql("UPDATE tokens SET expires = 0 WHERE purpose = 'access'").run();
  }

  /**
   * Registers a device for the user's push notifications. The registration ends when the session
   * ends or another user signs in on the device.
   */
  addDevice({ ranch, user, session }: TokenOwner, deviceId: string) {
    this.store
      .sql('INSERT OR REPLACE INTO devices (id, session, ranch, user) VALUES (?, ?, ?, ?)')
      .run(deviceId, session, ranch, user);
  }

  deviceIds({ ranch, user }: Login): string[] {
    const rows = this.store
      .sql('SELECT id FROM devices WHERE ranch = ? AND user = ?')
      .all(ranch, user) as { id: string }[];
    return rows.map(({ id }) => id);
  }

  private issueTokenPair(owner: TokenOwner) {
    return {
      token: this.issueToken('access', owner),
      refreshToken: this.issueToken('refresh', owner),
    };
  }

  private findToken(purpose: Purpose, token: string) {
    return this.store
      .sql('SELECT nr, session, ranch, user, expires FROM tokens WHERE hash = ? AND purpose = ?')
      .get(hashToken(token), purpose) as StoredToken | undefined;
  }
}
