/*
 * Supplies the Spanish wording for two gates in front of the service: age requirements and
 * acceptance of the current terms. Both groups keep "not yet checked", "refused" and "could not be
 * checked" apart, so that a failed check does not read as a decision about the person. The strings
 * decide nothing themselves. The English import is a type, used to check the object at compile
 * time.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

/**
 * Several age texts say what a step does not prove: opening the official window is not
 * verification, and declaring an age or accepting the terms is not proof. A shorter wording must
 * keep those denials. The ages 15 and 15 to 17 are written into the text, so a change of policy
 * has to be made here as well. For terms, body addresses someone who accepted an earlier version,
 * first someone who has accepted none, and the unchecked texts a lost connection. With version 3,
 * body begins "Lo que aceptaste antes no cubre la versión 3."
 */
export const legal = {
  'age.checking': 'Comprobando requisitos de edad…',
  'age.failed': 'No se pudieron comprobar los requisitos. No se ha dado acceso; puedes reintentarlo.',
  'age.featureRequired': 'Esta función exige verificar la edad. En Türkiye, usa un comprobante de edad de e-Devlet.',
  'age.minimum':
    'Las personas menores de 15 años no pueden activar una cuenta ni acceder al servicio. Declarar la edad o aceptar las condiciones no es una prueba verificada. El acceso de 15 a 17 años seguirá cerrado hasta que estén listas las protecciones necesarias y la verificación autorizada.',
  'age.openFailed':
    'No se pudo abrir la ventana oficial de verificación. Revisa el permiso de ventanas emergentes y reintenta.',
  'age.pending':
    'La verificación oficial se ha abierto en otra ventana. Actualiza cuando el servidor reciba el resultado; abrir la ventana no significa que la edad esté verificada.',
  'age.refresh': 'Actualizar estado',
  'age.regionPolicyUnavailable':
    'No hay ninguna política de acceso activa para esta región. Escribe a soporte; cambiar el país de tu perfil no da acceso.',
  'age.regionReviewRequired':
    'El servidor aún no ha revisado la región de acceso de tu cuenta. Esto no es un resultado de verificación de edad. Escribe a soporte para pedir una revisión de la región.',
  'age.required': 'Verifica tu edad por el canal oficial antes de continuar.',
  'age.restricted':
    'Los requisitos de edad impiden el acceso. Si crees que es un error, puedes pedir gratis una revisión humana en turco.',
  'age.signIn': 'Inicia sesión para ver qué se aplica en tu caso.',
  'age.start': 'Empezar verificación oficial',
  'age.starting': 'Empezando…',
  'age.support': 'Recurrir una decisión de edad / soporte',
  'age.title': 'Requisitos de edad',
  'age.unavailable':
    'Ahora no está disponible la verificación oficial de edad. Esta pantalla no verifica tu edad ni da acceso.',
  'age.uploadFailed': 'No se pudo verificar el token. Revisa el token oficial e inténtalo de nuevo.',
  'age.uploadToken': 'Sube tu token de verificación de edad de e-Devlet',
  'age.verified': 'El servidor ha confirmado una prueba de edad válida.',
  'terms.accept': 'Aceptar y seguir',
  'terms.accepting': 'Guardando…',
  'terms.body':
    'Lo que aceptaste antes no cubre la versión {{version}}. Revisa los borradores legales de la beta antes de seguir.',
  'terms.checking': 'Comprobando…',
  'terms.consent': 'Acepto las condiciones de uso actuales y he leído el aviso de privacidad.',
  'terms.eyebrow': 'Condiciones nuevas',
  'terms.first': 'Aún no has aceptado las condiciones. Lee la versión {{version}} antes de seguir.',
  'terms.label': 'Nuevas condiciones de Corvela',
  'terms.note': 'Estos documentos son borradores en revisión legal. Se guardan la versión y la hora del servidor.',
  'terms.retry': 'Reintentar',
  'terms.signOut': 'Cerrar sesión',
  'terms.title': 'Revisa las nuevas condiciones de Corvela',
  'terms.uncheckedBody': 'Inténtalo de nuevo cuando vuelva la conexión y sigue donde estabas.',
  'terms.uncheckedEyebrow': 'Sin conexión',
  'terms.uncheckedTitle': 'No pudimos comprobar tu aceptación',
} satisfies Translation<typeof english>;
