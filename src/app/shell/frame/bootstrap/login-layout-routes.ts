/** The addresses whose pages stand between the login header and footer. */
export const LoginLayoutRoutes: readonly string[] = [
  'user/login',
  'user/logout',
  'user/password-forgot',
  'user/account-forgot',
  'user/no-email-adress',
  'user/initial/password',
  'user/initial/email',
  'user/initial/photo',
  'user/initial/final',
  'user/initial',
  'user/password-forgot/success',
  'user/account-forgot/success',
  'user/no-email-adress/success',
  'privacy',
];
