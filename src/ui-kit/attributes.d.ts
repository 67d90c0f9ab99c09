/** Attributes that the strict template check allows on every component: Vue passes them on to its root element. */
import 'vue'

declare module 'vue' {
  interface HTMLAttributes {
    [name: `data-${string}`]: unknown
  }
  interface AllowedComponentProps extends Pick<
    HTMLAttributes,
    'inert' | 'lang' | 'role' | 'tabindex' | 'onKeydown' | 'onKeyup' | 'onPaste' | 'onSubmit'
  > {
    [name: `data${string}`]: unknown // `data-id` is checked as `dataId`
  }
}
