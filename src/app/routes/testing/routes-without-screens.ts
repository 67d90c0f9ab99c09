import { routes } from '../routes'

const component = { template: '' }

/** The client's own routes, for tests that ask where a player lands. */
export const routesWithoutScreens = routes.map((route) => (route.component ? { ...route, component } : route))
