/*
 * Joins the route lists of the account features into one, so that the shop can register them
 * together.
 */
import { bindingRoutes } from './binding.ts'
import { cancellationRoutes } from './cancellations.ts'
import { credentialRoutes } from './credentials.ts'
import { invitationRoutes } from './invitations.ts'
import { loginRoutes } from './login.ts'
import { passwordResetRoutes } from './passwordReset.ts'
import { registrationRoutes } from './registration.ts'

export const accountRoutes = [
  ...loginRoutes,
  ...registrationRoutes,
  ...passwordResetRoutes,
  ...bindingRoutes,
  ...invitationRoutes,
  ...credentialRoutes,
  ...cancellationRoutes,
]
