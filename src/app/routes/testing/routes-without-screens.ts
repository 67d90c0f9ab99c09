import { routes } from '../routes'

const component = { template: '' }

/** The client's routes with empty screens (except below `/admin`), for tests that check which screen opens. */
export const routesWithoutScreens = routes.map((route) => (route.component ? { ...route, component } : route))
