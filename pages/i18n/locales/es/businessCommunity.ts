/*
 * Contains the Spanish wording for the community attached to a company, both for visitors who join
 * or ask to join and for the owner who chooses which community it is. The object is static and is
 * checked against the type of the English one.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { businessCommunity as english } from '../en/businessCommunity.ts';

/**
 * The bare key pending is the full explanation of a waiting request, while action.pending is the
 * short label for the same state. Under choosing, the upper-case part of a key is an identifier,
 * so it stays untranslated.
 */
export const businessCommunity = {
  'action.join': 'Unirse a la comunidad',
  'action.none': 'No disponible ahora',
  'action.open': 'Abrir la comunidad',
  'action.pending': 'Solicitud enviada',
  'action.request': 'Pedir unirse',
  'choose.none': 'Ninguna comunidad',
  'choose.verb': 'Elegir una comunidad',
  'choosing.COMMON_CONTROL_REQUIRED': 'Solo puedes elegir una comunidad que sea tuya.',
  'choosing.ORGANIZATION_OWNER_REQUIRED': 'Solo quien es titular de una empresa elige su comunidad.',
  'choosing.VERSION_CONFLICT': 'Alguien lo ha cambiado mientras tanto. Vuelve a mirar.',
  'kind.podcast': 'Comunidad de pódcast',
  'kind.radio': 'Comunidad de radio',
  'kind.text': 'Únete a la conversación y comparte ideas.',
  pending: 'Tu solicitud se ha enviado y espera a que la revise la administración de la comunidad.',
  reload: 'Volver a cargar la comunidad',
  title: 'Comunidad de la empresa',
  unavailable: 'La comunidad no está disponible por ahora. Inténtalo otra vez.',
} satisfies Translation<typeof english>;
