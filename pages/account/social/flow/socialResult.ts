/*
 * Builds the flat failures of the social service, with code and error text side by side.
 */
import type { AuthErrorCode, AuthFailure } from '../../auth/authResult.ts';
import type { SocialResult } from '../socialAuthService.ts';

export type SocialFailure = Extract<SocialResult, { ok: false }>;

export const refuse = (code: AuthErrorCode, error: string): SocialFailure => ({ ok: false, code, error });

export const notConfigured = (): SocialFailure => refuse('AUTH_NOT_CONFIGURED', 'Supabase Auth is not configured.');

/**
 * Lifts code and message out of the nested error that the auth side uses.
 */
export const toSocialFailure = ({ error }: AuthFailure): SocialFailure => refuse(error.code, String(error.message));
