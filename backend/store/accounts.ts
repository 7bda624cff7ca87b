import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { Store } from './store';

/** Cheap on purpose: a development ranch has to start in milliseconds. */
const COST = { N: 1024, r: 8, p: 1 };

const hash = (password: string, salt: string) => scryptSync(password, salt, 32, COST);

const protect = (password: string) => {
  const salt = randomBytes(16).toString('base64url');
  return `${salt}$${hash(password, salt).toString('base64url')}`;
};

const matches = (password: string, kept: string) => {
  const [salt = '', expected = ''] = kept.split('$');
  return timingSafeEqual(hash(password, salt), Buffer.from(expected, 'base64url'));
};

const digest = (token: string) => createHash('sha256').update(token).digest('base64url');

const DAY = 24 * 60 * 60 * 1000;

/** How long each kind of token is good for; a test may shorten that of `access`. */
const LIFETIMES = {
  access: DAY / 24,
  refresh: 90 * DAY,
  reset: DAY,
  invite: 30 * DAY,
  confirm: 30 * DAY,
};
type Purpose = keyof typeof LIFETIMES;

export interface Login {
  ranch: number;
  user: number;
}

interface TokenOwner extends Login {
  session: number;
}

interface KnownToken extends TokenOwner {
  nr: number;
  expires: number;
}

/** Who may sign in, and the tokens given out. Passwords and tokens are kept as hashes only. */
export class Accounts {
  private readonly lifetimes: typeof LIFETIMES;

  constructor(
    private readonly store: Store,
    accessLifetime = LIFETIMES.access,
  ) {
    this.lifetimes = { ...LIFETIMES, access: accessLifetime };
  }

  addLogin(email: string, password: string | null, holder: Login) {
    this.store
      .sql('INSERT INTO logins (email, ranch, user, password) VALUES (?, ?, ?, ?)')
      .run(email.trim(), holder.ranch, holder.user, password === null ? '' : protect(password));
  }

  findLogin(email: string) {
    return this.store
      .sql('SELECT ranch, user, password FROM logins WHERE email = ?')
      .get(email.trim()) as (Login & { password: string }) | undefined;
  }

  checkPassword(email: string, password: string) {
    const login = this.findLogin(email);
    return login?.password && matches(password, login.password) ? login : undefined;
  }

  /** Ends all sessions but the one given, and makes older links void. */
  setPassword(login: Login, password: string, session?: number) {
    this.store
      .sql('UPDATE logins SET password = ? WHERE ranch = ? AND user = ?')
      .run(protect(password), login.ranch, login.user);
    this.endSessions(login, session);
  }

  /** Leaves everybody signed in if it is the password already. */
  ensurePassword(email: string, password: string) {
    const login = this.findLogin(email);
    if (login && !this.checkPassword(email, password)) this.setPassword(login, password);
  }

  /** No link that went to the old address lets anybody in any more. */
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
   * Ends every session of a user but the one given, and no link mailed to them lets anybody in any
   * more. One that only confirms their address goes on working.
   */
  endSessions({ ranch, user }: Login, session = -1) {
    const others = 'ranch = ? AND user = ? AND session <> ?';
    this.store
      .sql(`DELETE FROM tokens WHERE ${others} AND purpose <> 'confirm'`)
      .run(ranch, user, session);
    this.store.sql(`DELETE FROM devices WHERE ${others}`).run(ranch, user, session);
  }

  /** Only the last of several links counts: an earlier one may have gone to a wrong address. */
  revokeTokens(purpose: Purpose, { ranch, user }: Login) {
    this.store
      .sql('DELETE FROM tokens WHERE ranch = ? AND user = ? AND purpose = ?')
      .run(ranch, user, purpose);
  }

  /** An access token that has expired still ends its session. */
  endSession(accessToken: string) {
    const known = this.known('access', accessToken);
    if (!known) return;
    for (const table of ['tokens', 'devices']) {
      this.store.sql(`DELETE FROM ${table} WHERE session = ?`).run(known.session);
    }
  }

  /** Their address is free again. */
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
      .run(digest(token), purpose, session, ranch, user, Date.now() + this.lifetimes[purpose]);
    return token;
  }

  openSession(login: Login) {
    const { highest } = this.store.sql('SELECT max(session) AS highest FROM tokens').get() as {
      highest: number | null;
    };
    return this.issueTokenPair({ ...login, session: (highest ?? 0) + 1 });
  }

  holder(purpose: Purpose, token: string): TokenOwner | undefined {
    const known = this.known(purpose, token);
    return known && known.expires > Date.now() ? known : undefined;
  }

  /** A link works once. */
  redeemToken(purpose: Purpose, token: string) {
    const holder = this.holder(purpose, token);
    if (holder) this.store.sql('DELETE FROM tokens WHERE hash = ?').run(digest(token));
    return holder;
  }

  /**
   * A new pair for an old one, whose access token may have expired. The old pair stays good until
   * the new one is used in its place, since this answer may get lost.
   */
  renewTokens(accessToken: string, refreshToken: string) {
    const access = this.known('access', accessToken);
    const refresh = this.known('refresh', refreshToken);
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

  /** A device is signed in as one user at a time, who gets its pushes as long as the session lasts. */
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

  private issueTokenPair(holder: TokenOwner) {
    return {
      token: this.issueToken('access', holder),
      refreshToken: this.issueToken('refresh', holder),
    };
  }

  private known(purpose: Purpose, token: string) {
    return this.store
      .sql('SELECT nr, session, ranch, user, expires FROM tokens WHERE hash = ? AND purpose = ?')
      .get(digest(token), purpose) as KnownToken | undefined;
  }
}
