/*
 * Words the setup of a personal dubbing voice in Spanish, from reading a verification text aloud
 * to training the model and deleting it again. The English counterpart is imported as a type for
 * checking.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

/**
 * Keys are in alphabetical order, not in the order a user meets them. The 30 minute minimum and
 * the separate permission per broadcast are written into the about text, so a change to either
 * rule needs an edit here too.
 */
export const dubbing = {
  about:
    'Graba solo tu propia voz. Corvela envía las muestras a ElevenLabs para comprobar que es tuya y entrenar el modelo. Hacen falta al menos 30 minutos. En cada emisión se te pide permiso aparte.',
  begin: 'Empezar',
  challenge: 'Obtener el texto de verificación',
  failed: 'No se ha podido completar el paso. Comprueba el acceso al micrófono o inténtalo de nuevo.',
  language: 'Tu voz habla',
  notOpen: 'El doblaje aún no está disponible para ti.',
  read: 'Lee en voz alta, con tu propia voz, el texto de la imagen.',
  ready: 'Tu voz está lista para el doblaje.',
  record: 'Grabar',
  refresh: 'Comprobar el estado',
  remove: 'Eliminar mi voz',
  removeAsk: '¿Eliminar tu modelo de voz y las muestras?',
  send: 'Enviar la grabación',
  stop: 'Detener la grabación',
  title: 'Configura tu voz de doblaje',
  train: 'Entrenar la voz',
} satisfies Translation<typeof english>;
