import { createHmac, timingSafeEqual } from 'node:crypto';
import { Refusal } from '../schema.ts';

type Claims = Readonly<Record<string, unknown>>;

const header = toBase64({ alg: 'HS256', typ: 'JWT' });
const mostRemembered = 5000;

/** JSON Web Tokens of this backend, which alone has to read them. */
export class SignedTokens {
  readonly #secret: string;
  readonly #checked = new Map<string, Claims>();

  constructor(secret: string) {
    this.#secret = secret;
  }

  /** `exp` in the claims ends it, in seconds. */
  sign(claims: Claims & { exp: number }): string {
    const content = `${header}.${toBase64(claims)}`;
    return `${content}.${this.#signatureOf(content)}`;
  }

  read(token: string): Claims {
    const claims = this.#checked.get(token) ?? this.#check(token);
    if (Number(claims.exp) * 1000 < Date.now()) throw new Refusal(401, 'PGRST303', 'JWT expired');
    return claims;
  }

  #check(token: string): Claims {
    const end = token.lastIndexOf('.');
    const signature = Buffer.from(token.slice(end + 1));
    const expected = Buffer.from(this.#signatureOf(token.slice(0, end)));
    if (signature.length !== expected.length || !timingSafeEqual(signature, expected)) {
      throw new Refusal(401, 'PGRST301', 'No suitable key or wrong key type');
    }
    const claims = JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString()) as Claims;
    if (this.#checked.size >= mostRemembered) this.#checked.clear();
    this.#checked.set(token, claims);
    return claims;
  }

  #signatureOf(content: string): string {
    return createHmac('sha256', this.#secret).update(content).digest('base64url');
  }
}

function toBase64(value: unknown): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url');
}
