/*
 * Provides Spanish wording for profile cards, previews and friend requests, including labels meant
 * for accessibility. The object is checked against the type of its English counterpart.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

/**
 * In card.memberSince the article "el" stands before {{date}}, so the value has to start with a
 * day: "12 de mayo de 2024" fits, a bare month does not.
 */
export const profile = {
  'accessibility.cover': 'Foto de portada de {{name}}',
  'accessibility.namedProfile': 'Perfil de {{name}}',
  'accessibility.openActivity': 'Abrir {{title}}',
  'camera.changePhoto': 'Cambiar foto de perfil',
  'card.blocked': 'Esta persona está bloqueada. No ves lo que escribe.',
  'card.memberSince': 'En Corvela desde el {{date}}',
  'friend.accept': 'Aceptar solicitud',
  'friend.cancel': 'Cancelar solicitud',
  'friend.decline': 'Rechazar solicitud',
  'friend.removeBody': 'Para volver a ser amigos, alguien tendrá que enviar otra solicitud.',
  'friend.removeTitle': '¿Quitar a {{name}} de tus amigos?',
  'popover.preview': 'Vista previa del perfil de {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Personas en Corvela',
} satisfies Translation<typeof english>;
